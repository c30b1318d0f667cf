using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>What whoever plays for the first time is taught in the cell.</summary>
public sealed class FirstLessonTests : GameTest
{
    private static InGameUIManager Hud => InGameUIManager.Instance;

    private static bool IsCardUp => Hud.IsTutorialActive(InGameUIManager.Tutorials.Camera);

    /// <summary>Whatever else he has been told to do meanwhile: the card goes, and the keypad wakes.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void LookingAroundEndsTheLesson(bool hasAnotherTask)
    {
        var robot = WakeUp(isNew: true);
        robot.Press(Key.W, 0.6f);
        robot.Pass(2);
        Assert.True(IsCardUp);
        if (hasAnotherTask)
            Hud.tasks.Tell("MoveForward");
        for (var i = 0; i < 10; i++)
        {
            Input.MoveMouse(new Vector2(i % 2 == 0 ? 200 : -150, 3));
            robot.Pass(0.2f);
        }
        // She has not come to asking for it yet, and does not any more.
        Assert.DoesNotContain("Dialog_05", Hud.dialogsQueue);
        Assert.NotEqual("Dialog_05", Hud.dialogController!.Clip?.Name);
        robot.Pass(3.5f);
        Assert.False(IsCardUp);
        Assert.True(robot.Player.firstDoorKeypad!.Active);
        if (hasAnotherTask)
            return;

        // The task goes, and he learns how to see it again.
        robot.Pass(5);
        Assert.False(Hud.HasAtLeastOneObjectiveVisible());
        Assert.True(Hud.IsTutorialActive(InGameUIManager.Tutorials.SHOW_STATS));
        robot.Press(Key.Tab);
        robot.Pass(0.5f);
        Assert.False(Hud.IsTutorialActive(InGameUIManager.Tutorials.SHOW_STATS));
        Assert.True(Hud.HasAtLeastOneObjectiveVisible());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhoHasLookedAroundIsNotAskedTo(bool isNew)
    {
        var robot = WakeUp(isNew);
        for (var i = 0; i < 6 && isNew; i++)
        {
            Input.MoveMouse(new Vector2(i % 2 == 0 ? 500 : -500, 0));
            robot.Pass(0.2f);
        }
        robot.Press(Key.W, 0.6f);
        robot.Pass(1);
        Assert.False(IsCardUp || Hud.HasActiveObjective("MoveCamera"));
        Assert.Equal("UseKeypad", Hud.CurrentTask);
        Assert.DoesNotContain("Dialog_05", Hud.dialogsQueue);
        robot.Pass(3);
        Assert.True(robot.Player.firstDoorKeypad!.Active);
    }

    /// <summary>In the cell, once he can move.</summary>
    private Robot WakeUp(bool isNew)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        MenuController.GetInstance()!.m_isLaunchingNewGame = isNew;
        World.Scenes.Load("Level1");
        var robot = new Robot(World);
        robot.Pass(19);
        return robot;
    }
}
