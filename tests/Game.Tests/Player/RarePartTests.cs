namespace Velorn.Game.Tests.Player;

/// <summary>Parts that no level has yet, and that show nothing by themselves. Each does it again when it is asked again.</summary>
public sealed class RarePartTests : PlayerTest
{
    private int told;

    [Fact]
    public void ALevelHearsOfAnEmptyClipForAsLongAsItWants()
    {
        var taser = new SceneObject("Taser", active: false).Add<GunController>();
        var events = new SceneObject("Events").Add<GameEventsManager>(made => made.gunController = taser);
        events.onNoAmmo.Listen(() => told++);
        taser.onNoAmmo.Fire();
        for (var round = 1; round <= 2; round++)
        {
            events.EnableNoAmmoEvent();
            taser.onNoAmmo.Fire();
            Assert.Equal(round, told);
            events.QuickSaveNow("Here");
            events.DisableAllEvents();
            taser.onNoAmmo.Fire();
            Assert.Equal(round, told);
        }
        events.QuickLoadNow("Here");
        taser.onNoAmmo.Fire();
        Assert.Equal((3, true), (told, events.onNoAmmo_active));
    }

    [Fact]
    public void AnErrorsWindowHoldsThePlayerUntilItIsClosed()
    {
        var window = new SceneObject("Window", active: false).Add<ErrorCodeWindow>();
        for (var round = 0; round < 2; round++)
        {
            window.Object.SetActive(true);
            PassFrames(1);
            Assert.False(Player.control.MayMove);
            Input.Press(Key.Escape);
            PassFrames(2);
            Input.Release(Key.Escape);
            PassFrames(1);
            Assert.Equal((false, true), (window.Object.Active, Player.control.MayMove));
        }
    }

    [Fact]
    public void AParentHearsWhatItsPartRunsInto()
    {
        var parent = new SceneObject("Parent") { Position = new Vector3(5, 2, 0) };
        var heard = parent.Add<Ear>();
        var part = new SceneObject("Part", parent);
        part.Add<BoxCollider>();
        part.Add<RigidBody>();
        part.Add<SendCollisionToParent>();
        Pass(1.5f);
        Assert.Equal(["enter"], heard.Calls);
        part.Get<RigidBody>()!.Velocity = new Vector3(0, 5, 0);
        Pass(0.4f);
        Assert.Equal(["enter", "exit"], heard.Calls);
    }

    [Fact]
    public void WhoSwitchesOnHoveringSeesForAMomentThatItIsReady()
    {
        for (var round = 0; round < 2; round++)
        {
            Player.EnableHoverModule_User();
            Pass(1);
            Assert.True(Controls.Hud.hoverGaugeObj.Active);
            Assert.Equal(1, Controls.Hud.hoverGaugeSlider.Value);
            Pass(1);
            Assert.False(Controls.Hud.hoverGaugeObj.Active);
        }
        Player.EnableHoverModule_User();
        Player.DisableHoverModule_User();
        Pass(0.5f);
        Controls.Hud.ShowHoverGauge();
        Assert.False(Controls.Hud.hoverGaugeObj.Active);
    }

    /// <summary>Levels that no shop sells count as none.</summary>
    [Theory]
    [InlineData(null, false, 100, 6, 4.5f), InlineData(1, true, 100, 6, 4.5f), InlineData(2, true, 140, 8, 6), InlineData(5, false, 100, 6, 4.5f)]
    public void SavedUpgradesAreGivenBack(int? level, bool helpsAiming, float health, int clip, float flight)
    {
        foreach (var upgrade in (string[])["Health", "Taser", "Jetpack", "AimStabilizer"])
        {
            if (level is { } saved)
                VelornSave.SaveKey(upgrade + "_Upgrade_Level", saved, true);
        }
        Controls.CheckSavedUpgradeLevels();
        Assert.Equal((helpsAiming, health, clip, flight),
            (OptionsController.autoAim, Player.health.Full, GameProgress.MostAmmo.Value, Player.jetpack.Tank.Capacity));
    }

    /// <summary>As long as the game goes on, and not in a pause, where other buttons are to be reached.</summary>
    [Fact]
    public void ASliderOverTheGameTakesTheKeysBack()
    {
        DeviceInUse.IsKeyboardOrController = true;
        var (slider, other) = (new SceneObject("Slider"), new SceneObject("Other"));
        slider.Add<ControlSlider>();
        foreach (var isPaused in (bool[])[false, true, false])
        {
            Player.control.IsPaused = isPaused;
            World.Interface.Selected = other;
            PassFrames(2);
            Assert.Equal(isPaused ? other : slider, World.Interface.Selected);
        }
    }

    private sealed class Ear : Component
    {
        public readonly List<string> Calls = [];

        protected override void OnContactEnter(Contact contact) => Calls.Add("enter");

        protected override void OnContactExit(Contact contact) => Calls.Add("exit");
    }
}
