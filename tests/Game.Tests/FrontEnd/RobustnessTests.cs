/*
 * Drives the menus through hurried, random or badly timed commands and checks that they still
 * answer and carry nothing over from a level. Two helpers hold the common checks:
 * CheckThatItAnswers finds a way to the main menu from whatever page is shown, and
 * CheckMenuIsClean compares scene, input, pop-ups, time and sound with their resting state. The
 * tests mostly call the front-end directly, pass some frames or seconds, and then use one of the
 * two.
 */
using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>Whatever is pressed, however quickly, the menus answer afterwards and nothing of a level is left in them.</summary>
public sealed class RobustnessTests : MenuTest
{
    /// <summary>
    /// Taken from the enum itself, so a command added there is pressed here too unless it is
    /// excluded below.
    /// </summary>
    private static readonly ButtonController.Type[] commands = [.. Enum.GetValues<ButtonController.Type>()
        // They end the game, or the front-end, as they should.
        .Where(command => command is not (ButtonController.Type.EXIT or ButtonController.Type.BACK or ButtonController.Type.SWITCH_PROFILES))];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void RandomCommandsNeverLockTheInput(int seed)
    {
        // With a fixed seed a failure can be repeated. A change in the order or number of the
        // calls to random makes another sequence of the same seed.
        var random = new Random(seed);
        SaveProgress();
        VelornSave.SaveKey("Game_Finished", true, true);
        EnterMenu();
        for (var i = 0; i < 100; i++)
        {
            FrontEnd.ButtonPressed(commands[random.Next(commands.Length)], null);
            if (random.Next(4) == 0)
                FrontEnd.PauseButtonPressed();
            if (random.Next(30) == 0)
                FrontEnd.ReturnToMainMenu();
            // About half the time 0 to 3 frames pass, otherwise 0 to 89. With 0 the next command
            // comes in the same frame, before the menu could react.
            PassFrames(random.Next(random.Next(2) == 0 ? 4 : 90));
        }
        // Loads and transitions begun by the last commands get time to end before the gate is
        // judged.
        Pass(12);
        Assert.True(MenuGate.IsOpen);
        CheckThatItAnswers();
    }

    private void CheckThatItAnswers()
    {
        // Goes back one step at a time: a running level is paused, the pause menu is left by EXIT,
        // and other pages by CANCEL. The page must be the main menu after eight steps at the
        // latest.
        for (var i = 0; Shown != Context.MAIN_MENU; i++)
        {
            Assert.True(i < 8, $"{Shown} is not to be left");
            if (Shown == Context.NONE)
                FrontEnd.PauseButtonPressed();
            else if (Shown == Context.PAUSE)
                FrontEnd.ButtonPressed(ButtonController.Type.EXIT, null);
            else
                FrontEnd.ButtonPressed(ButtonController.Type.CANCEL, null);
            Pass(3);
        }
        FrontEnd.ButtonPressed(ButtonController.Type.CHAPTERS, null);
        Pass(1);
        Assert.Equal(Context.CHAPTERS, Shown);
    }

    /// <summary>
    /// The delays strike the load at different moments. The second request, five frames after the
    /// first, must not upset the return already begun.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.6f)]
    [InlineData(1.5f)]
    [InlineData(2.6f)]
    public void TheWayBackToTheMenuIsOpenInTheMiddleOfALoad(float after)
    {
        Enter(3);
        FrontEnd.AsynchronousLoad((int)GameScene.Level4);
        Pass(after);
        FrontEnd.ReturnToMainMenu();
        PassFrames(5);
        FrontEnd.ReturnToMainMenu();
        Pass(6);
        CheckMenuIsClean();
    }

    [Fact]
    public void ThePointerStaysAwayWhileThePlayerComesBackToLife()
    {
        Enter(3);
        var dead = Player;
        Player.KillCharacter();
        // Coming back to life replaces the player's object, so a new reference marks the moment.
        // The pointer is checked on the way there and for 90 frames after it.
        PassUntil(() =>
        {
            Assert.True(World.Input.CapturesPointer);
            return Player != dead;
        });
        for (var i = 0; i < 90; i++)
        {
            PassFrames(1);
            Assert.True(World.Input.CapturesPointer);
        }
    }

    [Fact]
    public void WhoseWayGoesOnInALaterEditionIsToldInTheMenu()
    {
        Enter(3);
        FrontEnd.AsynchronousLoad((int)GameScene.LevelEditor);
        Pass(3);
        Assert.Equal(("Menu", Context.EA_CHAPTER2_FINISHED_POPUP), (World.Scenes.Active.Name, Shown));
        FrontEnd.ButtonPressed(ButtonController.Type.OK, null);
        Pass(1);
        CheckMenuIsClean();
    }

    [Fact]
    public void AQuestionGoesWithTheLevelItStoodIn()
    {
        Enter(3);
        FrontEnd.PauseButtonPressed();
        Pass(1);
        // No frame passes between the question and the return, so the question is still open, or
        // just opening, when the level is left.
        FrontEnd.RestartCurrentLevelRequest();
        FrontEnd.ReturnToMainMenu();
        Pass(4);
        CheckMenuIsClean();
    }

    [Fact]
    public void WhatALevelTellsWhileItIsLeftStaysBehind()
    {
        Enter(3);
        FrontEnd.ReturnToMainMenu();
        PassFrames(2);
        // It ignores the time scale, so slowed or stopped time while leaving would not keep it
        // from showing.
        Controls.Hud.ShowNotification(InGameUIManager.NotificationType.LowHealth, InGameUIManager.NotificationColor.Red, 0, 9, ignoreTimeScale: true);
        Pass(4);
        CheckMenuIsClean();
        Assert.False(Controls.Hud.notices.panel.Object.Active);
    }

    /// <summary>
    /// Time scale and sound levels are compared with their resting values, because a pause or a
    /// load that was cut short could leave them changed.
    /// </summary>
    private void CheckMenuIsClean()
    {
        Assert.Equal(("Menu", Context.MAIN_MENU), (World.Scenes.Active.Name, Shown));
        Assert.True(MenuGate.IsOpen);
        Assert.False(World.Input.CapturesPointer);
        Assert.False(FrontEnd.loading.Page.IsShowing);
        Assert.False(FrontEnd.questions.Popup.IsShowingNormalPopup());
        Assert.Equal(1, World.Time.Scale);
        Assert.Equal(VolumeSetting.Of(SoundLevels.Effects).Decibels, World.Sound.Levels[SoundLevels.Effects]);
        Assert.Equal(VolumeSetting.Of(SoundLevels.Music).Decibels, World.Sound.Levels[SoundLevels.Music]);
    }

    [Fact]
    public void TheGameEndsOnceAndSoon()
    {
        EnterMenu();
        FrontEnd.ExitGame();
        // The second request must neither end the game at once nor put off the end, which comes
        // within half a second.
        FrontEnd.ExitGame();
        Assert.False(World.HasQuit);
        Pass(0.5f);
        Assert.True(World.HasQuit);
    }

    [Fact]
    public void TheTitleMakesEverythingAnew()
    {
        SaveProgress();
        Enter(3);
        // The old controller is kept to show that it is gone afterwards, and not merely hidden
        // behind a new one.
        var former = FrontEnd;
        FrontEnd.ReturnToTitleRequested();
        FrontEnd.ReturnToTitleRequested();
        Pass(3);
        Assert.False(former.Exists());
        Assert.Equal("Boot", World.Scenes.Active.Name);
        Assert.True(MenuGate.IsOpen);
    }
}
