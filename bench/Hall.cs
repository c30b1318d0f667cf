using Velorn.Templates;

namespace Velorn.Bench;

/// <summary>A large floor with a player on it, for things whose cost is asked.</summary>
internal sealed class Hall : Scene
{
    public override void Build(World world)
    {
        new SceneObject("Utils").Add<Utils>();
        new SceneObject("GUI").Add<GUIController>();
        new SceneObject("Hall").Block("Floor", new(-40, -1, -10), new(40, 0, 70), Palette.Floor, 0);
        PlayerTemplate.Build(world, new Vector3(0, PlayerTemplate.Height / 2 + 0.05f, 0));
    }
}
