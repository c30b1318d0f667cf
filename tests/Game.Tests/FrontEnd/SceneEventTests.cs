/*
 * Calls the methods of the front-end that scene events use: restarts without a question, a
 * temporary drop of the music, a step back to the page before, and closing the input. Each test
 * calls them directly, lets time pass and compares the page shown, the player's place, the sound
 * level or MenuGate with what is expected.
 */
using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>What events of a scene can ask of the menus, and no button does.</summary>
public sealed class SceneEventTests : MenuTest
{
    /// <summary>Twice each, from the running game, the pause menu and the settings.</summary>
    [Theory]
    [InlineData(Context.NONE)]
    [InlineData(Context.PAUSE)]
    [InlineData(Context.OPTIONS_PAGE)]
    public void ALevelBeginsAgainWithoutAQuestion(Context from)
    {
        // The number is where the player must stand afterwards: 10 for the checkpoint, 0 for the
        // start. The delegates are bound to the present FrontEnd before the level is entered, so
        // that one object has to serve all the restarts.
        foreach (var (restart, place) in new (Action, float)[]
        {
            (FrontEnd.ReloadLastCheckpoint, 10), (FrontEnd.CleanRelaunch, 10), (FrontEnd.RestartCurrentLevel, 0), (FrontEnd.RestartCurrentLevel, 0),
        })
        {
            if (Controls.Instance == null)
                Enter(3);
            // Reaches the checkpoint at 10 first. The walk on to 15 then makes a return to 10
            // distinguishable from staying in place.
            if (place > 0)
                GoTo(10);
            GoTo(15);
            if (from != Context.NONE)
                FrontEnd.PauseButtonPressed();
            Pass(1);
            if (from == Context.OPTIONS_PAGE)
                FrontEnd.DisplayOptions(true, false);
            Pass(1);
            Assert.Equal(from, Shown);
            var before = Player;
            restart();
            // During the reload there may be no player or still the former one, so both are waited
            // out.
            PassUntil(() => Controls.Instance is { } player && player != before);
            Pass(1.5f);
            Assert.InRange(Player.Object.Position.Z, place - 0.1f, place + 0.1f);
            Assert.Equal((Context.NONE, true, 1f), (Shown, Player.CanControlCharacter(), World.Time.Scale));
        }
    }

    [Fact]
    public void WithoutALevelThereIsNothingToRestart()
    {
        EnterMenu();
        foreach (var restart in (Action[])[FrontEnd.RestartCurrentLevel, FrontEnd.ReloadLastCheckpoint, FrontEnd.CleanRelaunch])
        {
            restart();
            Pass(1);
            Assert.Equal(Context.MAIN_MENU, Shown);
        }
    }

    [Fact]
    public void TheMusicComesBackAsItWas()
    {
        EnterMenu();
        var before = World.Sound.Levels[SoundLevels.Music];
        // The last argument acts as a speed: with 1, half of the way is done after half a second,
        // 15 / 2 = 7.5. With 10, the second call below covers its whole way in that time.
        FrontEnd.ReduceMenuMusicVolume(before - 15, 2, 1);
        Pass(0.5f);
        Assert.Equal(before - 7.5f, World.Sound.Levels[SoundLevels.Music], 0.5f);
        Pass(1);
        Assert.Equal(before - 15, World.Sound.Levels[SoundLevels.Music]);
        // Once more, before the first time is over.
        FrontEnd.ReduceMenuMusicVolume(before - 30, 1, 10);
        Pass(0.5f);
        Assert.Equal(before - 30, World.Sound.Levels[SoundLevels.Music]);
        Pass(1);
        // The second call began at before - 15, yet the music returns to the level it had ahead of
        // both calls.
        Assert.Equal(before, World.Sound.Levels[SoundLevels.Music]);
    }

    [Fact]
    public void ThePageBeforeCanCountAsOpen()
    {
        EnterMenu();
        FrontEnd.DisplayOptions(true, false);
        Pass(1);
        foreach (var context in (Context[])[Context.MAIN_MENU, Context.OPTIONS_PAGE])
        {
            // Shown changes while the options page stays active. The second call leads back again,
            // so the two contexts take turns.
            FrontEnd.RevertToPreviousContext();
            Assert.Equal((context, true), (Shown, FrontEnd.pages.Of<OptionsPage>().Object.Active));
        }
    }

    /// <summary>Other causes open and close meanwhile, and it stays closed for them all.</summary>
    [Fact]
    public void WhatAnEventClosesStaysClosedUntilTheSceneIsOver()
    {
        EnterMenu();
        FrontEnd.InputNotAllowed();
        FrontEnd.questions.Ask("Test", () => { });
        Pass(1);
        FrontEnd.pages.SwitchTo(Context.OPTIONS_PAGE);
        Pass(1);
        Assert.False(MenuGate.IsOpen);
        FrontEnd.InputAllowed();
        Assert.True(MenuGate.IsOpen);
        FrontEnd.InputNotAllowed();
        // No InputAllowed follows this time: entering the menu anew must open the gate by itself.
        EnterMenu();
        Assert.True(MenuGate.IsOpen);
    }
}
