using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Chapter 1 for those who play with other keys, other buttons, or their fingers.</summary>
public sealed class OwnControlsTests : GameTest
{
    /// <summary>Everything is somewhere else: walking on the arrows, using with Return, and keys that other things were on.</summary>
    private static readonly (string Action, Key Key)[] keys =
    [
        ("PC_Only_MoveForward", Key.UpArrow), ("PC_Only_MoveBackwards", Key.DownArrow), ("PC_Only_MoveLeft", Key.LeftArrow),
        ("PC_Only_MoveRight", Key.RightArrow), ("JumpOrJetpack", Key.RightControl), ("Interact", Key.Return), ("Crouch", Key.K),
        ("HoldToShowTaser", Key.L), ("ToggleShowTaser", Key.G), ("ShootTaser", Key.M), ("ShowStats", Key.D),
    ];

    private static readonly (string Action, GamepadControl Control)[] buttons =
    [
        ("JumpOrJetpack", GamepadControl.LeftTrigger), ("Interact", GamepadControl.RightBumper), ("Crouch", GamepadControl.LeftStickButton),
        ("HoldToShowTaser", GamepadControl.LeftBumper), ("ShootTaser", GamepadControl.Action4),
        ("ShowStats", GamepadControl.RightStickButton),
    ];

    private Vector2 Screen => new(World.Display.Width, World.Display.Height);

    private static MenuController FrontEnd => MenuController.GetInstance()!;

    [Fact]
    public void IsPlayedWithOtherKeys()
    {
        var robot = new Robot(World);
        EnterMenu(robot);
        Open(robot, ButtonController.Type.CONTROLS_CUSTOMIZATION_PC);
        foreach (var (action, key) in keys)
            Give(robot, action, new Hands(World, "keys"), () => robot.Press(key));
        Play(robot);
    }

    [Fact]
    public void IsPlayedWithOtherButtons()
    {
        var grip = new PadInHands(World);
        var robot = new Robot(World) { Grip = grip };
        EnterMenu(robot);
        grip.Press(GamepadControl.DPadDown, robot);
        Open(robot, ButtonController.Type.CONTROLS_CUSTOMIZATION_PC);
        foreach (var (action, control) in buttons)
            Give(robot, action, grip.Hands, () => grip.Press(control, robot));
        Play(robot);
    }

    /// <summary>He has moved the jump button first, and wants a button to shoot with, and either his stick in one place or the sides swapped.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void IsPlayedWithFingersAlone(bool isLeftHanded)
    {
        var robot = new Robot(World) { Grip = new Fingers(World) };
        EnterMenu(robot);
        var hands = new Hands(World, "finger");
        hands.Hold(new Vector2(5, 5));
        hands.Release();
        Open(robot, ButtonController.Type.CUSTOMIZE_LAYOUT);
        var page = FrontEnd.pages.Of<TouchLayoutPage>().Object;
        hands.Click(page.FindChild("Choices/TaserControlType")!);
        hands.Click(page.FindChild(isLeftHanded ? "Choices/LeftHanded" : "Choices/StaticMoveJoy")!);
        var jump = page.FindChild("JUMP")!;
        var place = Hands.PlaceOf(jump) + new Vector2(isLeftHanded ? 250 : -250, 160);
        hands.Hold(Hands.PlaceOf(jump));
        hands.MoveTo(place);
        hands.Release();
        // Measured in the screen's size: the one that is filmed is another one.
        place /= Screen;
        Play(robot, () => Assert.True(Vector2.Distance(place, Hands.PlaceOf(
            World.All<ControlsLayoutElement>().Single(one => one is { isInGameButton: true, m_controlType: ControlsLayoutElement.ControlType.JUMP }).Object) / Screen) < 0.002f));
    }

    private void EnterMenu(Robot robot)
    {
        GameContent.AddTo(World);
        World.Scenes.Load(GameScene.Menu);
        robot.Pass(4);
    }

    private static void Open(Robot robot, ButtonController.Type page)
    {
        FrontEnd.ButtonPressed(page, null);
        robot.Pass(1);
    }

    private static void Give(Robot robot, string action, Hands hands, Action press)
    {
        var row = World.Current.All<ControlMappingItem>().Single(item => item.associatedPlayerAction.Name == action);
        hands.GoTo(row.GetButton(isPrimary: false));
        hands.Tap(Key.Delete, GamepadControl.Action3);
        hands.Click(row.GetButton(isPrimary: true));
        press();
        robot.Pass(0.3f);
    }

    private void Play(Robot robot, Action? look = null)
    {
        FrontEnd.SelectAppropriateBackAction();
        robot.Pass(1);
        Assert.Equal(MenuController.UIContext.OPTIONS_PAGE, FrontEnd.m_uiContext);
        using var film = Film.IfWanted(World, robot);
        FrontEnd.m_isLaunchingNewGame = true;
        World.Scenes.Load("Level1");
        robot.Pass(19.5f);
        look?.Invoke();
        var player = new Chapter1Player(World, robot);
        foreach (var (_, play) in Chapter1Player.Way)
            play(player);
    }
}
