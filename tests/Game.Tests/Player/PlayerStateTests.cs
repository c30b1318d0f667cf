namespace Velorn.Game.Tests.Player;

public sealed class PlayerStateTests : GameTest
{
    [Fact]
    public void ThePlayerIsThereUntilHisLevelEnds()
    {
        Assert.Null(Controls.Instance);
        var player = PlayerTemplate.Build(World, new Vector3(0, 1, 0));
        Assert.Same(player, Controls.Instance);
        Assert.Equal(SoundLevels.Silence, World.Sound.Levels[SoundLevels.Effects]);
        Assert.False(player.CanControlCharacter());

        Pass(1.1f);
        Assert.True(player.CanControlCharacter());
        player.Object.Root.Destroy();
        PassFrames(1);
        Assert.Null(Controls.Instance);
    }

    [Theory]
    [InlineData(33.2f, 34, true)]
    [InlineData(0.4f, 1, true)]
    [InlineData(0, 0, false)]
    public void HealthIsShownRoundedUp(float health, float shown, bool lives)
    {
        var player = PlayerTemplate.Build(World, new Vector3(0, 1, 0));
        PassFrames(1);
        player.health.Points = health;
        Assert.Equal(shown, player.health.Whole);
        Assert.Equal(lives, player.health.IsAlive);
    }

    [Fact]
    public void WhatAModeLendsIsNotSaved()
    {
        World.Add(new Level(GameScene.LevelEditor, LevelKind.Editor), () => new OwnLevel());
        World.Scenes.Load(GameScene.LevelEditor);
        Pass(1.5f);
        var player = Controls.Instance!;
        player.SetEndlessMode(true);
        player.developerMode.Toggle();
        Assert.Equal((true, true), (Controls.m_hasSprintSkill, Session.IsDeveloping));
        // Whoever tries out his own level is no developer.
        Assert.DoesNotContain(Controls.Hud.debugElements, element => element.ActiveInHierarchy);
        Assert.False(VelornSave.GetBool("Has_Sprint", false, true));
        Assert.False(VelornSave.GetBool("JumpHelpAuthorized", false, true));
        Assert.InRange(PlayTimes.Current.Game, 0, 2);
    }

    private sealed class OwnLevel : Scene
    {
        public override void Build(World world) => PlayerTemplate.Build(world, new Vector3(0, 1, 0));
    }

    [Theory]
    [InlineData(350, 10)]
    [InlineData(45, -45)]
    public void TheAngleTakesACameraAngle(float cameraAngle, float pitch)
    {
        var player = PlayerTemplate.Build(World, new Vector3(0, 1, 0));
        player.Angle = new Vector2(30, cameraAngle);
        Assert.Equal(new Vector2(30, pitch), player.Angle);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SomeThingsAreOnlyThereTheSecondTime(bool isSecondTime)
    {
        VelornSave.SaveKey("InNewGamePlus", isSecondTime, true);
        var stroke = new SceneObject("Stroke");
        stroke.Add<NewGamePlusOnly>();
        PassFrames(1);
        Assert.True(stroke.Active);
        PlayerTemplate.Build(World, new Vector3(0, 1, 0));
        stroke.SetActive(false);
        stroke.SetActive(true);
        Assert.Equal(isSecondTime, stroke.Active);
    }
}
