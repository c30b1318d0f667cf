using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>A small room with a cube, a plate and a door, as somebody new builds it, and what must hold around that.</summary>
public sealed class LevelEditorTests : GameTest
{
    private readonly Robot robot;
    private readonly EditorHand hand;

    public LevelEditorTests()
    {
        GameContent.AddTo(World);
        new SceneObject("VelornSave").Add<VelornSave>().Object.KeepAcrossLoads();
        World.Display.Resize(1280, 720);
        (robot, hand) = (new Robot(World), null!);
        hand = new EditorHand(World, robot);
    }

    private static LevelEditorController Editor => EditorHand.Editor;

    [Fact]
    public void ALevelIsBuiltPlayedSavedAndOpenedAgain()
    {
        using var film = Film.IfWanted(World, robot);
        Open();
        BuildRoom();
        Assert.Equal(8, Count("Ground_4x4"));
        Connect();

        robot.Press(Key.F2);
        robot.Pass(1.5f);
        Assert.Equal(LevelEditorController.LevelEditorState.REAL_PLAY, LevelEditorController.currentState);
        PlayRoom();
        robot.Press(Key.F2);
        robot.Pass(0.5f);
        Assert.Equal(LevelEditorController.LevelEditorState.EDITING_THIRD_PERSON, LevelEditorController.currentState);
        Assert.False(Editor.HasUnsavedWork);

        var count = Editor.objectsPlaced.Count;
        Open();
        Assert.Empty(Editor.objectsPlaced);
        robot.Press(Key.F9);
        robot.Pass(1);
        Assert.Equal(count, Editor.objectsPlaced.Count);
        robot.Press(Key.F2);
        robot.Pass(1.5f);
        PlayRoom();
    }

    private static int Count(string source) => Editor.objectsPlaced.Values.Count(info => info.sourceObjName == source);

    private static Placed Find(string source) => World.Current.All<Placed>().First(placed => placed.Info?.sourceObjName == source);

    private void Open()
    {
        World.Scenes.Load(GameScene.LevelEditor);
        robot.Pass(1);
    }

    /// <summary>Two tiles wide and four long, a wall with a door across its middle, plate and cube before it.</summary>
    private void BuildRoom()
    {
        hand.Drag(new(0, 0, 0), new(4, 0, 0), new(4, 0, 12), new(0, 0, 12), new(0, 0, 0));
        hand.Choose("Structures", "Wall_0.5x4x4");
        // The hand shakes, and is quick.
        hand.Drag(new(-1.8f, 0.14f, 12.2f), new(-2.9f, 0.14f, 0.3f));
        hand.Drag(new(6.2f, 0.14f, 11.7f), new(5.6f, 0.14f, 0));
        hand.Turn();
        hand.Click(new(4.2f, 0.14f, 6.3f));
        hand.Drag(new(0.3f, 0.14f, 14.1f), new(4, 0.14f, 14));
        hand.Choose("Activables", "Door_0.5x4x4");
        hand.Turn();
        hand.Click(new(0.2f, 0.14f, 6));
        hand.Press("BlocSwitch");
        hand.Click(new(3, 0.14f, 3));
        hand.Press("Bloc");
        hand.Click(new(0, 0.14f, 3));
        Assert.Equal((11, 1, 1, 1), (Count("Wall_0.5x4x4"), Count("Door_0.5x4x4"), Count("BlocSwitch"), Count("Bloc")));
    }

    private void Connect()
    {
        var (plate, door) = (Find("BlocSwitch"), Find("Door_0.5x4x4"));
        hand.Click(door.Object.Position);
        hand.Press("AS");
        hand.Drag(plate.Object.Position, door.Object.Position);
        hand.Press("ACTIVATE");
        hand.Press("OPEN");
        hand.Press("DEACTIVATE");
        hand.Press("CLOSE");
        hand.Press("Save connection");
        Assert.Equal(3, plate.Info!.connectionsCount);
    }

    private void PlayRoom()
    {
        var door = Find("Door_0.5x4x4").Object.GetInChildren<PorteScript>()!;
        Assert.False(door.open);
        robot.WalkTo(0, 1);
        robot.Take(World.All<BlocScript>().Single());
        robot.PutAt(new(3, 0.2f, 3), new(3, 0));
        robot.Pass(1.5f);
        Assert.True(door.open);
        robot.WalkTo(0, 4);
        robot.WalkTo(0, 9);
    }
}
