using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Space with nothing in it but a floor that grows.</summary>
public sealed class GrowingFloorTests : GameTest
{
    /// <summary>Along the seam of two tiles, and right over a corner.</summary>
    [Theory]
    [InlineData(2.7f, 2.8f, 90), InlineData(2.7f, -2.8f, 90), InlineData(2, 2, 45), InlineData(-2.6f, 0, -135), InlineData(-1, 2.9f, 88)]
    public void NobodyFallsWhereTilesMeet(float x, float z, float way)
    {
        GameContent.AddTo(World);
        new SceneObject("GUI").Add<GUIController>();
        GrowingFloor.Build(new SceneObject("Space"), default);
        PlayerTemplate.Build(World, new Vector3(0, 1.05f, 0));
        Pass(1.5f);
        var player = Controls.Instance!;
        player.Object.Position = new Vector3(x, 1.02f, z);
        player.view.Yaw = way;
        Pass(0.2f);
        Input.Press(Key.W);
        Pass(5);
        Input.Release(Key.W);
        Assert.Equal(1, player.Object.Position.Y, 0.1f);
    }
}
