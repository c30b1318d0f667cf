using Notice = Velorn.Game.Hud.InGameUIManager.NotificationType;

namespace Velorn.Game.Tests.Player;

public sealed class TaserTests : PlayerTest
{
    private readonly GunController taser;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    public TaserTests()
    {
        taser = GunController.Instance!;
        Player.ActivateWeapon();
        taser.SetAmmos(6, 6);
        PassFrames(1);
    }

    [Fact]
    public void TheRightButtonAimsAndTheLeftOneShoots()
    {
        var lever = Ahead<InterrupteurController>(40, "Interrupteur", 0.5f);
        Raise();
        Assert.True(taser.m_isAiming && Player.LaserState() && taser.showScreen);
        Assert.Equal(lever.Object, taser.currentlyAimedTarget);

        Click();
        Assert.Equal((5, false), (taser.currentAmmo, Player.LaserState()));
        Assert.False(lever.activated);
        Pass(0.25f);
        Assert.True(lever.activated);
        Pass(0.15f);
        Assert.True(Player.LaserState());

        Input.Release(MouseButton.Right);
        PassFrames(2);
        Assert.False(taser.m_isAiming || Player.LaserState() || taser.showScreen);
    }

    [Fact]
    public void ItIsDownWhileThereIsSomethingToBeSeen()
    {
        Raise();
        Player.control.Take(HeldBy.Sight);
        Pass(0.6f);
        Assert.False(taser.m_isAiming || taser.mesh!.Active);
        Player.control.Give(HeldBy.Sight);
        PassFrames(2);
        Assert.True(taser.m_isAiming);
    }

    [Theory]
    [InlineData(ColorPack.ColorPackType.RED, "1 0 0", "1 0.6 0.6")]
    [InlineData(ColorPack.ColorPackType.WHITE, "1 1 1", "1 1 1")]
    [InlineData(ColorPack.ColorPackType.BLACK, "0.2 0.2 0.2", "0 0 0")]
    public void ShotAndMarkHaveTheChosenColour(ColorPack.ColorPackType chosen, string shot, string mark)
    {
        (taser.lightningShotMat, taser.impactTextureMat) = (new Material(), new Material());
        taser.SetImpactColor(chosen);
        Assert.Equal((shot, mark), (Parts(taser.lightningShotMat.Colour), Parts(taser.impactTextureMat.Colour)));

        static string Parts(Colour colour) => FormattableString.Invariant($"{colour.R:0.#} {colour.G:0.#} {colour.B:0.#}");
    }

    /// <summary>The other one only draws the taser over it, before a cinematic and after it.</summary>
    [Fact]
    public void OneCameraSeesTheWorld()
    {
        for (var cinematic = 0; cinematic < 2; cinematic++)
        {
            var eyes = World.All<Camera>().Where(camera => camera.IsActiveAndEnabled).ToArray();
            Assert.Equal(Player.view.Camera, Assert.Single(eyes, camera => Layers.Contains(camera.Mask, 0)));
            Assert.Equal(CameraClear.Depth, Assert.Single(eyes, camera => Layers.Contains(camera.Mask, GameLayers.Taser)).Clear);
            Player.cinematics.TakeCamera();
            Assert.DoesNotContain(World.All<Camera>(), camera => camera.IsActiveAndEnabled);
            Player.ResetCamera();
        }
    }

    [Fact]
    public void AFingerOnTheTaserShoots()
    {
        var body = Player.gun!.Get<BoxCollider>()!;
        var place = Player.view.Camera.WorldToScreen(Player.gun.ToWorld(body.Centre));
        var at = new Vector2(place.X, place.Y);
        Input.BeginTouch(1, at);
        PassFrames(1);
        Input.EndTouch(1);
        PassFrames(2);
        // The first finger tells that nobody holds a mouse: the taser is brought out for good.
        Player.ActivateWeapon();
        Pass(1.5f);
        Assert.True(taser.m_isAiming);
        Input.BeginTouch(1, at);
        PassFrames(3);
        Input.EndTouch(1);
        PassFrames(2);
        Assert.Equal(5, taser.currentAmmo);

        // Put away, it is in nobody's way: the finger means what shows there.
        Player.buttons.ToggleTaser();
        Pass(1);
        Assert.False(taser.m_isAiming);
        var lever = Block("Switch", Player.view.Camera.ScreenRay(at).At(2.5f), new Vector3(0.3f)).Add<InterrupteurController>();
        lever.Object.Tag = "Interrupteur";
        PassFrames(1);
        Input.BeginTouch(1, at);
        PassFrames(3);
        Input.EndTouch(1);
        PassFrames(2);
        Assert.Equal((5, true), (taser.currentAmmo, lever.activated));
    }

    /// <summary>A press while the hand still rises is no lost one.</summary>
    [Fact]
    public void AnEarlyPressShootsAsSoonAsTheLineShows()
    {
        Input.Press(MouseButton.Right);
        PassFrames(2);
        Click();
        Assert.Equal(6, taser.currentAmmo);
        Pass(0.25f);
        Assert.Equal(5, taser.currentAmmo);
    }

    [Fact]
    public void AnEmptyClipSaysSoAndAFullOneBringsTheLineBack()
    {
        var told = 0;
        taser.onNoAmmo.Listen(() => told++);
        taser.SetAmmos(2, 6);
        Raise();
        Click();
        Pass(0.6f);
        Assert.Equal(Notice.LastShot, Hud.m_currentNotification);
        Click();
        Pass(0.6f);
        Assert.Equal((0, 1, false), (taser.currentAmmo, told, Player.LaserState()));
        Assert.Equal(Notice.None, Hud.m_currentNotification);
        Click();
        PassFrames(1);
        Assert.Equal(Notice.NoAmmo, Hud.m_currentNotification);
        taser.AddAmmo(2);
        Assert.Equal((2, true), (taser.currentAmmo, Player.LaserState()));
    }

    [Fact]
    public void LessonsCostNothing()
    {
        taser.SetTutorialMode(true);
        Raise();
        for (var shot = 0; shot < 3; shot++)
        {
            Click();
            Pass(0.4f);
        }
        Assert.Equal((1, true), (taser.currentAmmo, Player.LaserState()));
    }

    private sealed class Receiver : Component, IShotTarget
    {
        public int Hits, Shots;

        public void LaserHit() => Hits++;

        public void OnShot(Vector3 point, Vector3 direction) => Shots++;
    }

    /// <summary>Switches and cameras get the message that beams of light send too; whatever else feels shots is told so.</summary>
    [Theory]
    [InlineData("Button", "Interrupteur", 1)]
    [InlineData("Button_Keypad", "Interrupteur", 0)]
    [InlineData("CameraBody", "Untagged", 1)]
    [InlineData("Pumpkin", "Pumpkin", 1)]
    [InlineData("Wall", "Untagged", 0)]
    public void AShotReachesWhatAnswersToIt(string name, string tag, int hits)
    {
        var holder = new SceneObject("Holder").Add<Receiver>();
        var target = Ahead<BoxCollider>(5, tag, 1).Object;
        target.Name = name;
        target.SetParent(holder.Object);
        Raise();
        Click();
        Pass(0.3f);
        Assert.Equal((hits, 1), (holder.Hits, holder.Shots));
    }

    /// <summary>Keypads leave the screen as it is; what cannot be worked closes it.</summary>
    [Fact]
    public void TheScreenNamesWhatAShotWorks()
    {
        var lever = Ahead<InterrupteurController>(5, "Interrupteur", 1);
        taser.tazerScreenText ??= taser.Object.AddLabel("Name", "", new(100, 30));
        Raise();
        Assert.Equal((true, Utils.GetLoc("Switch_InteractionType")), (taser.showScreen, taser.tazerScreenText.Text));
        lever.prompt = "Cut";
        PassFrames(2);
        Assert.Equal(Utils.GetLoc("Cut"), taser.tazerScreenText.Text);
        lever.Object.Name = "Button_Keypad";
        PassFrames(2);
        Assert.True(taser.showScreen);
        lever.Object.Name = "Button";
        lever.ignoreLaser = true;
        PassFrames(2);
        Assert.False(taser.showScreen);
    }

    [Fact]
    public void AClipFillsTheTaserAndGrowsBack()
    {
        var clip = new SceneObject("Clip").Add<Ammo>();
        clip.CollidedWithPlayer();
        Assert.True(clip.currentState);
        taser.SetAmmos(2, 6);
        clip.CollidedWithPlayer();
        Assert.Equal((6, false), (taser.currentAmmo, clip.currentState));
        Pass(10);
        // Put away for a while, it counts anew instead of being lost.
        clip.Object.SetActive(false);
        Pass(1);
        clip.Object.SetActive(true);
        Pass(19.5f);
        Assert.False(clip.currentState);
        Pass(1);
        Assert.True(clip.currentState);
    }

    [Fact]
    public void TheClipOnTheOnlyWayIsTakenAlsoWithAFullTaser()
    {
        taser.SetAmmos(6, 6);
        var clip = new SceneObject("Clip").Add<Ammo>(made => made.isAlwaysTaken = true);
        clip.CollidedWithPlayer();
        Pass(0.1f);
        Assert.Equal((6, false, Notice.AmmoCollected), (taser.currentAmmo, clip.currentState, Hud.m_currentNotification));
    }

    /// <summary>Shot after shot, the words would lie over what he aims at.</summary>
    [Fact]
    public void WhoStandsAtAClipIsToldOnceThatItFillsHisTaser()
    {
        var clip = new SceneObject("Clip").Add<Ammo>(made => made.respawnTime = 3);
        for (var i = 0; i < 8; i++)
        {
            taser.SetAmmos(5, 6);
            clip.CollidedWithPlayer();
            PassFrames(3);
            Assert.Equal(i == 0, Controls.Hud.m_currentNotification == InGameUIManager.NotificationType.AmmoCollected);
            Pass(4);
            Assert.True(clip.currentState);
        }
    }

    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.8f, false)]
    public void WhoNeedsNothingIsOnlyToldWhenHeRunsIntoIt(float aside, bool isTold)
    {
        Input.Press(Key.W);
        Pass(1);
        var clip = new SceneObject("Clip") { Position = Player.Object.Position + Player.player.Forward * 0.5f + Player.player.Right * aside }.Add<Ammo>();
        clip.CollidedWithPlayer();
        PassFrames(3);
        Assert.Equal(isTold, IsTold());
        Input.Release(Key.W);
        // Who touches it again at once knows it.
        foreach (var (wait, again) in new[] { (3, false), (20, true) })
        {
            Pass(wait);
            clip.CollidedWithPlayer();
            PassFrames(3);
            Assert.Equal(again || !isTold, IsTold());
        }

        static bool IsTold() => Controls.Hud.m_currentNotification == InGameUIManager.NotificationType.AmmoFull;
    }

    [Fact]
    public void AColourIsFoundOnce()
    {
        var pack = new SceneObject("Pack").Add<ColorPack>(made => made.colorType = ColorPack.ColorPackType.DARK_RED);
        Assert.True(pack.currentState);
        pack.CollidedWithPlayer();
        Assert.False(pack.currentState);
        Assert.True(pack.IsUnlocked);
        var again = new SceneObject("Pack").Add<ColorPack>(made => made.colorType = ColorPack.ColorPackType.DARK_RED);
        Assert.False(again.currentState);
    }

    [Theory]
    [InlineData("", "CYAN")]
    [InlineData("DARK_PINK", "DARK_PINK")]
    [InlineData("TOTAL_COLORS", "CYAN")]
    [InlineData("MAUVE", "CYAN")]
    [InlineData("77", "CYAN")]
    public void ASaveMayNameAnyColour(string saved, string colour)
    {
        if (saved != "")
            VelornSave.SaveKey("DesiredTaserColor", saved, true);
        Assert.Equal(colour, TaserCustomizationManager.ChosenFor(TaserCustomizationManager.ColorObjectType.TASER).ToString());
    }

    /// <summary>Straight ahead of the eye.</summary>
    private T Ahead<T>(float distance, string tag, float size) where T : Component, new()
    {
        var eye = Player.view.Camera.Object;
        var made = Block("Button", eye.Position + eye.Forward * distance, new Vector3(size));
        made.Tag = tag;
        return made.Get<T>() ?? made.Add<T>();
    }

    private void Raise()
    {
        Input.Press(MouseButton.Right);
        Pass(0.3f);
    }

    private void Click()
    {
        Input.Press(MouseButton.Left);
        PassFrames(1);
        Input.Release(MouseButton.Left);
        PassFrames(1);
    }
}
