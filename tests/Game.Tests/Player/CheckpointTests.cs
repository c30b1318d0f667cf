namespace Velorn.Game.Tests.Player;

public sealed class CheckpointTests : LevelTest
{
    [Fact]
    public void AfterADeathThePlayerStandsAtTheLastCheckpointWithWhatHeOwned()
    {
        Enter(3);
        Player.hasBlowTorch = true;
        GoTo(10);
        GoTo(20);
        Assert.Equal("Room2", Saved("Last_Checkpoint"));

        var before = Player;
        Player.DamageCharacter(1000, false, true);
        Assert.False(Player.alive);
        Pass(2.5f);

        Assert.NotSame(before, Player);
        Assert.True(Player.IsAlive());
        Assert.Equal(100, Player.currentHP);
        Assert.InRange(Vector3.Distance(Player.Object.Position, new Vector3(1, 1, 20)), 0, 0.1f);
        Assert.Equal(90, Player.m_Yaw, 1f);
        Assert.True(Player.gunPickedUp);
        Assert.Null(World.Find("Checkpoints/Room1"));
        Assert.Equal("1", Saved("3_Deaths"));
    }

    [Fact]
    public void TheRespawnInputDoesNotWaitForTheReload()
    {
        Enter(3);
        Player.KillCharacter();
        Pass(0.1f);
        Player.canRequestToRespawn = true;
        Input.Press(Key.Space);
        var dead = Player;
        Pass(0.3f);
        Assert.NotSame(dead, Player);
    }

    [Theory]
    [InlineData(1, "Level2", 3)]
    [InlineData(4, "Level5", 8)]
    public void TheEndOfAChapterLeadsToTheNext(int level, string next, float after)
    {
        Enter(level);
        GoTo(40);
        Assert.Equal((level + 1).ToString(), Saved("Current_Level"));
        Assert.Equal("Start", Saved("Last_Checkpoint"));
        Player.KillCharacter();
        Assert.True(Player.IsAlive());
        Pass(after - 0.5f);
        Assert.Equal("Level" + level, World.Scenes.Active.Name);
        Pass(1.5f);
        Assert.Equal(next, World.Scenes.Active.Name);
    }

    [Theory]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    public void BonusAndEventLevelsLeaveTheStoryAlone(int level)
    {
        VelornSave.SaveKey("Current_Level", 3, true);
        VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
        VelornSave.SaveKey("Has_JetPack", "Yes", true);
        Enter(level);
        GoTo(10);
        GoTo(40);
        Pass(1);
        Assert.Equal(("3", "Room2", "Yes"), (Saved("Current_Level"), Saved("Last_Checkpoint"), Saved("Has_JetPack")));
    }

    [Fact]
    public void ARestartForgetsTheChaptersProgress()
    {
        Enter(2);
        GoTo(10);
        Player.ReloadLevel();
        Pass(1);
        Assert.Equal("Start", Saved("Last_Checkpoint"));
        Assert.InRange(Player.Object.Position.Z, -0.1f, 0.1f);
        Assert.NotNull(World.Find("Checkpoints/Room1"));
    }

    [Theory]
    [InlineData("Room3", true, false)]
    [InlineData("Room4", false, true)]
    [InlineData("Room5", false, true)]
    public void TheMemoriesDecideWhatThePlayerOwns(string checkpoint, bool jetpack, bool blowTorch)
    {
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        Enter(4);
        Assert.Equal((jetpack, blowTorch), (Player.hasJetPack, Player.hasBlowTorch));
    }

    [Fact]
    public void TheLastChapterGivesABlowtorchAndTakesTheRest()
    {
        VelornSave.SaveKey("Has_JetPack", "Yes", true);
        Enter(5);
        Assert.Equal((false, true, false), (Player.hasJetPack, Player.hasBlowTorch, Player.gunActivated));
    }

    [Theory]
    [InlineData(5, "05s")]
    [InlineData(61, "1m 01s")]
    [InlineData(3725, "1h 02m 05s")]
    [InlineData(90061, "1d 1h 01m 01s")]
    public void TimesAreShownFromTheirLargestPart(float seconds, string text) =>
        Assert.Equal(text, Controls.GetFormattedElapsedTimeFromSeconds(seconds));
}
