namespace Velorn.Game.Tests.Player;

/// <summary>A player on a wide floor, standing and under control.</summary>
public abstract class PlayerTest : GameTest
{
    protected PlayerTest()
    {
        Floor = Block("Floor", new Vector3(0, -0.5f, 0), new Vector3(100, 1, 100));
        Overlay = new SceneObject("GUI").Add<GUIController>();
        Player = PlayerTemplate.Build(World, new Vector3(0, 1.05f, 0), player => player.guiController = Overlay);
        Pass(1.1f);
    }

    protected SceneObject Floor { get; }

    protected GUIController Overlay { get; }

    protected Controls Player { get; }

    protected static SceneObject Block(string name, Vector3 centre, Vector3 size)
    {
        var block = new SceneObject(name) { Position = centre };
        block.Add<BoxCollider>(box => box.Size = size);
        return block;
    }

    protected Gamepad AttachGamepad()
    {
        var gamepad = new Gamepad("Pad", DeviceStyle.Xbox360);
        Input.Attach(gamepad);
        return gamepad;
    }
}
