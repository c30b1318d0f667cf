/*
 * Lays 40 box colliders side by side into a wall and casts a ray at each of the 39 joints from 41
 * places; each ray has to be stopped.
 */
namespace Velorn.Game.Tests.Devices;

public sealed class BeamRayTests : GameTest
{
    /// <summary>Blocks that touch leave no gap for light, however their places are rounded.</summary>
    [Fact]
    public void LightNeverPassesAJoint()
    {
        const float Width = 0.7f;
        // An uneven place and a turn of 17 degrees force rounding on the corners, which is where a
        // gap could open.
        var wall = new SceneObject("Wall") { Position = new Vector3(113.37f, 0, 41.9f), LocalAngles = new Vector3(0, 17, 0) };
        for (var i = 0; i < 40; i++)
        {
            var block = new SceneObject("Block", wall) { LocalPosition = new Vector3((i + 0.5f) * Width, 0, 0) };
            block.Add<BoxCollider>(box => box.Size = new Vector3(Width, 2, 0.3f));
        }
        PassFrames(1);
        for (var joint = 1; joint < 40; joint++)
        {
            var goal = wall.ToWorld(new Vector3(joint * Width, 0, 0));
            for (var from = -20; from <= 20; from++)
            {
                var place = wall.ToWorld(new Vector3(joint * Width + from * 0.31f, 0.2f, -6));
                Assert.True(BeamRay.Cast(place, Vector3.Normalize(goal - place), 100, Layers.Hittable, out _), $"through joint {joint} from {from}");
            }
        }
    }
}
