/*
 * Builds a basin behind a strip of floor, with stairs down to its bottom, and fills it with water
 * that is then handed to a raft and two crates.
 */
namespace Velorn.Scenes.Yard;

/// <summary>A tank with things that float in it.</summary>
internal sealed class TankBay : Bay
{
    public override void Build(SceneObject bay)
    {
        const float Edge = 2.5f, Bottom = -2.4f;
        bay.Block("Floor", new(-Width / 2, Bottom, 0), new(Width / 2, 0, Edge), Palette.Floor, 0);
        bay.Block("Bottom", new(-Width / 2, Bottom - 0.3f, Edge), new(Width / 2, Bottom, Depth), Palette.DarkTeal, 0);
        Walkways.Stairs(bay, new(-3, Bottom, Edge + 4), 180, 1.6f, -Bottom, 4, Palette.PaleSteps);
        // The surface lies 0.35 below the floor, which makes the water 2.05 deep.
        var water = Water.Still(bay, new(-Width / 2 + 0.1f, Bottom, Edge), new(Width / 2 - 0.1f, -0.35f, Depth - 0.15f));
        Floats.Raft(bay, water, new(0.5f, 0, 4.4f), 12);
        Floats.Crate(bay, water, new(-0.8f, 0.4f, 7), 30);
        Floats.Crate(bay, water, new(2.2f, 0.4f, 6.4f), -20, 0.7f);
    }
}
