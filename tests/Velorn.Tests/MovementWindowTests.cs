/*
 * Walks the test course through an X11 window, with keys and mouse moves sent from outside through
 * the virtual screen. The local function Until carries the whole test: it pumps the window, the
 * world and the picture until a condition holds, so each input is followed by a wait for its
 * effect.
 */
using System.Diagnostics;
using Velorn.Engine.Desktop;
using Velorn.Game.Tests;
using Velorn.Scenes;

namespace Velorn.Tests;

/// <summary>The course in a real window, with real keys and a real mouse.</summary>
public sealed class MovementWindowTests : GameTest
{
    [Fact]
    public void Keys_and_mouse_walk_look_and_jump()
    {
        using var screen = VirtualScreen.Open();
        using var driver = new VideoDriver("x11");
        using var window = new DesktopWindow(World, "Movement test", 640, 360);
        World.Scenes.Add("Course", () => new MovementCourse());
        World.Scenes.Load(0);

        // The condition is asked only after a frame has passed. The limit is real time, since the
        // input comes from another process, whatever the game's clock says.
        void Until(Func<bool> hasCome, string what)
        {
            var waited = Stopwatch.StartNew();
            do
            {
                Assert.True(waited.Elapsed < TimeSpan.FromSeconds(10), what + " does not come");
                window.Update(longestWait: 0.01f);
                World.Advance(1 / 60f);
                window.Graphics.Swap();
            }
            while (!hasCome());
        }

        Until(() => Controls.Instance?.CanControlCharacter() == true, "control");
        var player = Controls.Instance!;
        var id = screen.Do("search", "--sync", "--name", "Movement test");
        screen.Do("windowfocus", "--sync", id);
        World.Input.CapturesPointer = true;
        Until(() => window.HasCapturedPointer, "the captured pointer");

        screen.Do("mousemove_relative", 150, 0);
        Until(() => player.view.Yaw != 0, "a turn");
        // A move of 150 must give a yaw of 15, a tenth for each unit.
        Assert.Equal(15, player.view.Yaw, 0.01f);
        // The "--" ends the options, so that -150 is read as a distance.
        screen.Do("mousemove_relative", "--", -150, 0);
        Until(() => player.view.Yaw == 0, "the turn back");

        screen.Do("keydown", "w");
        Until(() => player.character.Velocity.Z > 5.4f, "a walk");
        screen.Do("keydown", "space");
        Until(() => player.Object.Position.Y > 2, "a jump");
        screen.Do("keyup", "space");
        Until(() => player.character.Grounded, "the landing");
        screen.Do("keyup", "w");
        Until(() => player.character.Velocity == Vector3.Zero, "a stop");
        Assert.InRange(player.Object.Position.Z, 4, 39);
    }
}
