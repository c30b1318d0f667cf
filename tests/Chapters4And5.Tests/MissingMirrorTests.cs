using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The second hall of mirrors, whose missing mirror stands in the first one, in the light's way.</summary>
public sealed class MissingMirrorTests : GameTest
{
    private BlocScript Mirror => World.All<BlocScript>().Single(thing => thing.isMirror);

    private LightLaserController Lamp => World.All<LightLaserController>().Single(lamp => lamp.Object.Path.Contains("Hall of mirrors"));

    private SceneObject Hall => World.Find("LevelDesign/Hall of the missing mirror")!;

    private static string? Said => InGameUIManager.Instance.dialogController!.Clip?.Name;

    /// <summary>In the first hall, with all but the last mirror turned: the light comes round to the first one's back, and leaves by the door.</summary>
    [Fact]
    public void BothSidesOfAMirrorTurnTheLight()
    {
        Load("Room3b_AfterCutTrap");
        var hall = World.Find("LevelDesign/Hall of mirrors")!;
        Lamp.RequestOn();
        foreach (var mirror in hall.Children.Select(child => child.Get<LightMirrorController>()).OfType<LightMirrorController>().SkipLast(1))
            mirror.Activate();
        Pass(1.5f);
        var points = Lamp.Get<LineRenderer>()!.Points;
        Assert.Equal(8, points.Count);
        Assert.Equal(7, hall.ToLocal(points[^1]).X, 0.5f);
    }

    /// <summary>Turned once more, the others would lead the light past it. Not even who stands in the light, and darkens what it was led to, can do that.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void NoOtherMirrorBringsTheLightIntoTheNextHall(bool hasJustLedIt)
    {
        var player = Load(hasJustLedIt ? "Room3b_AfterCutTrap" : "Room3b_Missing");
        if (hasJustLedIt)
            player.LeadTheLight();
        player.Robot.Player.Object.Position = World.Find("LevelDesign/Hall of mirrors")!.ToWorld(new(0, 1.05f, 10));
        Pass(2);
        Assert.DoesNotContain(World.All<InterrupteurController>(), button => button.canBeUsed && button.Object.Parent is { Name: "LightMirrors", Parent.Name: "Hall of mirrors" } stand && !stand.Get<Velorn.Scenes.Level4.LooseMirror>().Exists());
    }

    /// <summary>Also before the light was led there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItMayBePutWhereItIsMissing(bool isLightFirst)
    {
        Load("Room3b_Missing").PutTheMirrorBack(isLightFirst);
        AssertSolved();
    }

    [Fact]
    public void ItMayBeTakenFirst() => Load("Room3b_Missing").TakeTheMirrorFirst();

    [Fact]
    public void WhoComesLaterFindsItInItsPlace()
    {
        Load("Room3b_Missing_Done");
        Pass(3);
        AssertSolved();
    }

    /// <summary>The light stays, whoever stands in it, and nothing that leads it can be touched any more.</summary>
    private void AssertSolved()
    {
        Assert.True(Mirror is { IsInPlace: true, canBeUsed: false, activated: false });
        Assert.DoesNotContain(World.All<InterrupteurController>(), button => button.canBeUsed && button.Object.Parent?.Name == "LightMirrors");
        Controls.Instance!.Object.Position = Hall.ToWorld(new(0, 1.05f, 9));
        Pass(4);
        Assert.Equal(Hall.FindChild("Stained window")!.Position.Z, Lamp.Get<LineRenderer>()!.Points[^1].Z, 0.2f);
        Assert.True(Hall.FindChild("Stained window/Awake")!.Active && Hall.FindChild("Wooden door")!.Get<PorteScript>()!.open);
    }

    /// <summary>As it stood, and as often as he likes.</summary>
    [Fact]
    public void BackOnItsStandItClicksInAndCanBeTurned()
    {
        var player = Load("Room3b_Missing");
        for (var time = 0; time < 2; time++)
        {
            player.TakeTheMirror();
            Assert.False(Lamp.IsTurnedBy(Mirror.Get<LightMirrorController>()!));
            player.PutTheMirrorHome();
            Assert.True(Lamp.IsTurnedBy(Mirror.Get<LightMirrorController>()!));
            var stood = Mirror.Object.Rotation;
            player.TurnTheFirstMirror();
            Assert.Equal(90, Angles.Between(Vector3.Transform(Vector3.UnitX, stood), Mirror.Object.Right), 0.5f);
            player.TurnTheFirstMirror();
        }
    }

    [Fact]
    public void WhenItIsLostItGoesBackToItsStand()
    {
        var player = Load("Room3b_Missing");
        player.TakeTheMirror();
        Mirror.RespawnCubeNow();
        Pass(1);
        Assert.True(Mirror is { IsHome: true, activated: false });
        Assert.Equal(InGameUIManager.NotificationType.MirrorRespawned, InGameUIManager.Instance.m_currentNotification);
        player.TakeTheMirror();
    }

    [Fact]
    public void TheFootprintsShowWhatStoodThere()
    {
        var player = Load("Room3b_Missing");
        var outline = Hall.FindChild("Empty ring/Outline")!;
        Pass(1);
        Assert.False(outline.Active);
        for (var time = 0; time < 2; time++)
        {
            player.Robot.Player.Object.Position = Hall.ToWorld(new(1, 1.05f, 8));
            Pass(1);
            Assert.True(outline.Active);
            player.Robot.Player.Object.Position = Hall.ToWorld(new(-4, 1.05f, 7.5f));
            Pass(2);
            Assert.False(outline.Active);
        }
    }

    /// <summary>Her words come after more than a minute, and the glint later still. Not for those who have it already.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoSearchesForLongSeesItGlint(bool hasIt)
    {
        var player = Load("Room3b_Missing");
        if (hasIt)
            player.TakeTheMirror();
        player.Robot.Player.Object.Position = Hall.ToWorld(new(-4, 1.05f, 7.5f));
        var glint = Mirror.Object.FindChild("Glint")!;
        Assert.False(IsSaidWithin(65) || glint.Active);
        Assert.Equal(!hasIt, IsSaidWithin(20));
        Assert.False(glint.Active);
        Pass(50);
        Assert.Equal(!hasIt, glint.Active);
        if (hasIt)
            return;
        player.TakeTheMirror();
        Assert.False(glint.Active);

        bool IsSaidWithin(int seconds)
        {
            for (var quarter = 0; quarter < 4 * seconds; quarter++)
            {
                Pass(0.25f);
                if (Said == "MissingMirror3")
                    return true;
            }
            return false;
        }
    }

    /// <summary>Once it was put down twice. Not while he may just be getting it right, and only once, whatever happens.</summary>
    [Fact]
    public void ItIsSaidToSleepWhenItIsLeftOnTheFloor()
    {
        var player = Load("Room3b_Missing");
        for (var life = 0; life < 2; life++)
        {
            var mirror = Mirror;
            mirror.onDrop.Fire();
            Assert.False(IsSaid());
            mirror.onDrop.Fire();
            Pass(2);
            mirror.ActivateBloc();
            Assert.False(IsSaid());
            mirror.DeactivateBloc();
            mirror.onDrop.Fire();
            Assert.Equal(life == 0, IsSaid());
            player.Robot.Player.health.Damage(1000);
            Pass(15);
        }

        bool IsSaid()
        {
            var wasSaid = false;
            for (var quarter = 0; quarter < 40; quarter++)
            {
                Pass(0.25f);
                wasSaid |= Said == "MirrorFalls1";
            }
            InGameUIManager.Instance.dialogController!.Clip = null;
            return wasSaid;
        }
    }

    private Chapter4Player Load(string checkpoint) => new(World, SavedGame.GoOn(World, GameScene.Level4, checkpoint));
}
