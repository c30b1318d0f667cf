/*
 * Feeds a world with a held key, a moving mouse and a tilted stick, and times the frames in which
 * the game's actions are read from them.
 */
namespace Velorn.Bench;

/// <summary>What reading all of the game's actions costs while the player plays.</summary>
internal static class InputFigures
{
    public static void Take()
    {
        using var world = new World();
        new SceneObject("Input").Add<InputActionsSingleton>();
        var gamepad = new Gamepad("Pad");
        world.Input.Feed.Attach(gamepad);
        // Pressed once and never released, so the key counts as held throughout.
        world.Input.Feed.Press(Key.W);
        void Frame()
        {
            world.Input.Feed.MoveMouse(new Vector2(3, 1));
            world.Input.Feed.TiltStick(gamepad, left: true, Vector2.UnitX);
            world.Advance(1 / 60f);
        }
        Figures.Print("input, frame", Figures.Milliseconds(Frame), "ms", "well under 0.1 ms");
        Figures.Print("input, allocation", Figures.Bytes(Frame), "bytes a frame", "0");
    }
}
