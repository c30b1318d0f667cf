/*
 * Drives the player through fed input at 60 frames a second: W stays down while the mouse keeps
 * turning the view, which makes the circles.
 */
using Velorn.Scenes;

namespace Velorn.Bench;

/// <summary>What the player costs while he walks in circles, looks around and jumps.</summary>
internal static class PlayerFigures
{
    public static void Take()
    {
        using var world = GameWorld.Open(new MovementCourse(), frames: 120);

        var feed = world.Input.Feed;
        var frame = 0;
        feed.Press(Key.W);
        void Frame()
        {
            if (frame % 60 == 0)
                feed.Press(Key.Space);
            // The count goes up here, after the press was checked, so Space is held from frame 0
            // to 5 of 60.
            if (frame++ % 60 == 5)
                feed.Release(Key.Space);
            feed.MoveMouse(new Vector2(40, 0));
            world.Advance(1 / 60f);
        }
        Figures.Print("player frame", Figures.Milliseconds(Frame, warmUp: 1000), "ms", "under 0.1 ms");
        Figures.Print("player frame, allocation", Figures.Bytes(Frame, 600), "bytes", "0");
    }
}
