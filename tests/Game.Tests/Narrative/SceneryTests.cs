/*
 * Checks the things around the player that change with time or state: lamps and their reflections,
 * screens, music, sky, windows, shadows and splashes. Each test builds the few objects it needs,
 * switches them and compares light, sound or material after a set time. Lamp builds the lamp that
 * most of the lamp tests share. The music tests work on MusicManager.Instance and give it silent
 * clips, since only volumes, places and clip names are compared.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Narrative;

/// <summary>Lamps, screens and music.</summary>
public sealed class SceneryTests : PlayerTest
{
    [Fact]
    public void ABonusRoomCountsOnceHoweverOftenItsScreenSaysSo()
    {
        // The screen turns green twice, with its object switched off and on between. The count is
        // saved under a key with the current level and must stay at 1.
        var screen = new SceneObject("Screen").Add<ScreenController>(made => made.bonusRoomID = 2);
        screen.SetLocalizedText("Online_Green");
        screen.Object.SetActive(false);
        screen.Object.SetActive(true);
        screen.SetLocalizedText("Online_Green");
        Assert.Equal(ScreenController.ColorType.GREEN, screen.currentColor);
        Assert.Equal(1, VelornSave.GetInt("BonusRoomsCplt_" + Player.currentLevel, 0, true));
    }

    [Fact]
    public void ALampKeepsItsColourWhileItIsOff()
    {
        var lamp = new SceneObject("Lamp");
        var light = new SceneObject("Light", lamp).Add<Light>(made => (made.Colour, made.Intensity) = (Colour.White, 3));
        var ceiling = lamp.Add<RealtimeCeilingLight>();
        // Adding the lamp is enough to put out its light, as nothing asks for it to be lit at the
        // start.
        Assert.False(light.Enabled);
        // The colour is chosen in the dark and has to show once the lamp is lit, with the light's
        // own intensity of 3.
        ceiling.SetLightToRed();
        ceiling.Activate();
        Assert.Equal((true, ceiling.m_redColor, 3f), (light.Enabled, light.Colour, light.Intensity));
        ceiling.SetLightToDefault();
        Assert.Equal(Colour.White, light.Colour);
        ceiling.SwitchOff();
        // Switching off a second time must change nothing.
        ceiling.SwitchOff();
        Assert.False(light.Enabled);
    }

    /// <summary>Though the clip leaves it with another.</summary>
    [Theory]
    [InlineData(-1, 3)]
    [InlineData(2, 2)]
    public void ALampThatHasFlickeredHasItsOwnBrightness(float wanted, float brightness)
    {
        // With -1 the light returns to the 3 that Lamp gives it; a value such as 2 takes its
        // place.
        var (lamp, light) = Lamp(made => made.idleOnIntensity = wanted);
        // The clip writes to the intensity itself and ends at 1 for the first light and 4 for the
        // second, neither of which is the brightness wanted for the first.
        lamp.Object.Get<ClipPlayer>()!.Add(new AnimationClip("CeilingLight_TurnOn").Set<Light>("Light", nameof(Light.Intensity), (0, 0), (0.5f, 1)).Set<Light>("Light2", nameof(Light.Intensity), (0, 0), (0.5f, 4)));
        lamp.Activate();
        Pass(0.4f);
        // Switched off at 0.4 of the clip's 0.5 seconds, so the brightness may not be learnt from
        // a light that is still flickering.
        lamp.SwitchOff();
        Pass(0.5f);
        Assert.InRange(light.Intensity, 0, 1);
        lamp.SwitchOn();
        Pass(0.55f);
        // Just after its end the clip's own last value still stands; 0.2 seconds later the lamp
        // has put its brightness in place. The second light keeps the clip's 4.
        Assert.Equal(1, light.Intensity);
        Pass(0.2f);
        var second = lamp.m_light2!;
        Assert.Equal((brightness, 4, true), (light.Intensity, second.Intensity, second.Enabled));
    }

    [Fact]
    public void ALampWhoseLightIsPartOfTheLevelLooksLitWhileItIsOff()
    {
        // With isBakedOnly the light component stays off and the lit tube stays visible, even
        // after SwitchOff.
        var (lamp, light) = Lamp(made => (made.isBakedOnly, made.stateAtStart, made.rendererNeonOn, made.rendererNeonOff) = (true, true, new SceneObject("On"), new SceneObject("Off")));
        lamp.SwitchOff();
        Assert.Equal((false, true, false), (light.Enabled, lamp.rendererNeonOn!.Active, lamp.rendererNeonOff!.Active));
    }

    /// <summary>Also after the player has chosen other reflections, and after the lamp was hidden.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void ReflectionsOfALampsLightGoAndComeWithIt(bool stays)
    {
        // One probe has a controller of its own and the other has none; both must follow the lamp
        // in the same way.
        var controlled = new SceneObject("Controlled").Add<ReflectionProbe>();
        controlled.Object.Add<ReflectionProbeController>();
        var plain = new SceneObject("Plain").Add<ReflectionProbe>();
        GameSettings.Reflections.Value = 2;
        var (lamp, _) = Lamp(made => (made.attachedReflectionProbes, made.keepProbeEnabled) = ([controlled, plain], stays));
        AssertAreLit(false);
        lamp.SwitchOn();
        AssertAreLit(true);
        // Hiding the lamp darkens its probes, and showing it lights them again without another
        // SwitchOn.
        lamp.Object.SetActive(false);
        AssertAreLit(false);
        lamp.Object.SetActive(true);
        AssertAreLit(true);
        lamp.SwitchOff();
        AssertAreLit(false);

        // Applies the player's choice of reflections first, since that must not undo what the lamp
        // has set. Lit probes are enabled at 1. Unlit ones are disabled, or, where they are to
        // stay, enabled at 0.5.
        void AssertAreLit(bool areLit)
        {
            Player.UpdateReflectionsProbesMode(2);
            Assert.All([controlled, plain], probe => Assert.Equal((areLit || stays, stays && !areLit ? 0.5f : 1), (probe.Enabled, probe.Intensity)));
        }
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void ARestoredLampHasItsStateAndItsColour(bool isOn)
    {
        var (lamp, light) = Lamp(_ => { });
        // The second argument is set against the first, which shows that only the first decides
        // whether the lamp is lit.
        lamp.SetupFromSave(isOn, !isOn, "GREEN", default, false);
        Assert.Equal((isOn, isOn, lamp.m_greenColor, RealtimeCeilingLight.LightColor.GREEN), (lamp.active, light.Enabled, light.Colour, lamp.currentColor));
    }

    /// <summary>
    /// The lights and the clip player are made before the lamp, so they are there when it is added.
    /// The first light starts at intensity 3; the second keeps its default.
    /// </summary>
    private static (RealtimeCeilingLight Lamp, Light Light) Lamp(Action<RealtimeCeilingLight> setup)
    {
        var lamp = new SceneObject("Lamp");
        var light = new SceneObject("Light", lamp).Add<Light>(made => made.Intensity = 3);
        new SceneObject("Light2", lamp).Add<Light>();
        lamp.Add<ClipPlayer>();
        return (lamp.Add(setup), light);
    }

    [Fact]
    public void OneMusicGoesBeforeTheNextComes()
    {
        var music = MusicManager.Instance;
        music.m_currentLevelDynamicMusicClip = new AudioClip("Danger", new float[80000], 8000);
        music.SetCurrentLevelNormalMusic(new AudioClip("Calm", new float[80000], 8000), 0.5f, false);
        Pass(2);
        Assert.Equal(1, music.m_levelMusicSource.Volume);
        // The fade takes one second and has to run on real time, because the game's time is
        // stopped right after.
        music.PlayDynamicMusic(1);
        // Also while the game is paused.
        World.Time.Scale = 0;
        Pass(0.9f);
        // At 0.9 of the fade about a tenth of the volume is left, and the next music may not have
        // begun.
        Assert.InRange(music.m_levelMusicSource.Volume, 0.05f, 0.2f);
        Assert.False(music.m_dynamicMusicSource.IsPlaying);
        Pass(1.3f);
        Assert.Equal((0, 1), (music.m_levelMusicSource.Volume, music.m_dynamicMusicSource.Volume));

        // Back again, where it stopped.
        World.Time.Scale = 1;
        var place = music.m_levelMusicSource.PlaybackTime;
        music.ResumeLastMusicContext();
        // Half a second is enough for full volume, so the return does not wait for two fades. The
        // clip has moved on by about that half second from where it stopped.
        Pass(0.5f);
        Assert.Equal((1, true, false), (music.m_levelMusicSource.Volume, music.m_levelMusicSource.IsPlaying, music.m_dynamicMusicSource.IsPlaying));
        Assert.InRange(music.m_levelMusicSource.PlaybackTime, place + 0.3f, place + 0.7f);
    }

    [Fact]
    public void AnOpenSkyGoesOutWithItsSunAndCloudsAndComesBack()
    {
        var air = World.Stage.Surroundings;
        var (day, night, clouds) = (new Material("Day"), new Material("Night"), new CloudSea { Billows = new Texture(1, 1, new byte[4]) });
        (air.Sky, air.Clouds, air.FogColour) = (day, clouds, Colour.White);
        var level = new SceneObject("Level").Add<LevelManager>(made => made.blackSybox = night);
        var sun = new SceneObject("Sun").Add<Light>();
        // The sky is laid over surroundings that are already set, and time passes before the
        // change, so the day's state is there to be brought back.
        new SceneObject("Sky").Add<OpenSky>(made => made.sun = sun);
        Pass(0.1f);
        level.SetBlackSkybox();
        Pass(0.1f);
        // Clouds, fog and sun have to go with the sky, or they would still show before the black.
        Assert.Equal((night, null, Colour.Black, 0f), (air.Sky, air.Clouds, air.FogColour, sun.Intensity));
        level.SetDefaultSkybox();
        Pass(0.1f);
        Assert.Equal((day, clouds, Colour.White, 1f), (air.Sky, air.Clouds, air.FogColour, sun.Intensity));
    }

    [Fact]
    public void AWindowOntoMovingSpaceGlidesAndSwells()
    {
        // X starts close to its end so that it passes it within the 0.2 seconds, while Y shows the
        // plain speed: 0.1 + 0.2 * 0.85 = 0.27.
        var window = new Material { TextureOffset = new(0.9f, 0.1f) };
        new SceneObject("Level").Add<LevelManager>(made => made.tesseractWindowMat = window);
        // Past its end it begins anew, and not where it would have gone on.
        Pass(0.2f);
        Assert.InRange(window.TextureOffset.X, 0, 0.1f);
        Assert.Equal(0.1f + 0.2f * 0.85f, window.TextureOffset.Y, 2);
        Assert.Equal(1.1f, window.NormalStrength, 2);
        Pass(4);
        // The strength swells and sinks between bounds, so after a longer time only its range is
        // checked.
        Assert.InRange(window.NormalStrength, 0.8f, 2.05f);
    }

    [Fact]
    public void ShadowsReachFurtherWhileAWideViewIsOn()
    {
        var before = World.Stage.Quality.ShadowDistance;
        var view = new SceneObject("View").Add<ShadowDistanceOnEnable>();
        Assert.Equal(500, World.Stage.Quality.ShadowDistance);
        // Switching the object off has to bring back the distance from before, not a fixed one.
        view.Object.SetActive(false);
        Assert.Equal(before, World.Stage.Quality.ShadowDistance);
    }

    /// <summary>A level that starts in the middle changes its tune while the menu's is still on its way out.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.7f)]
    [InlineData(2)]
    public void NoTuneIsLeftUnderTheNext(float after)
    {
        // The first change is given 1.5 seconds, so the second comes at once, in the midst of it
        // or after it. In each case the menu's source must end silent and stopped, and the last
        // clip asked for must be the one that plays.
        var music = MusicManager.Instance;
        music.m_menuMusicClip = new AudioClip("Menu", new float[80000], 8000);
        music.PlayMenuMusic(1);
        Pass(3);
        music.SetCurrentLevelNormalMusic(new AudioClip("Calm", new float[80000], 8000), 1.5f, false);
        Pass(after);
        music.SetCurrentLevelNormalMusic(new AudioClip("Flying", new float[80000], 8000), 1, true);
        Pass(4);
        Assert.Equal((0, false, 1), (music.m_menuMusicSource.Volume, music.m_menuMusicSource.IsPlaying, music.m_levelMusicSource.Volume));
        Assert.Equal("Flying", music.m_levelMusicSource.Clip!.Name);
    }

    /// <summary>Without a direction, drops would fly nowhere and blacken the picture.</summary>
    [Fact]
    public void WhoeverSinksStraightDownMakesNoStep()
    {
        var water = new SceneObject("Water");
        var drops = new SceneObject("Drops").Add<ParticleSystem>();
        // The water reaches from -4 to 4, so the player starts above it at 6 and falls through its
        // surface.
        water.Add<BoxCollider>(volume => (volume.IsTrigger, volume.Size) = (true, new Vector3(4, 8, 4)));
        water.Add<Splashes>(made => (made.drops, made.source, made.sounds) = (drops, drops.Object.Add<AudioSource>(), [new AudioClip("Splash", new float[800], 8000)]));
        Player.Object.Position = new Vector3(0, 6, 0);
        PassUntil(() => Player.Object.Position.Y < 1.2f);
        // A usable rotation has length 1. One made from a direction of zero length, as a fall
        // without any sideways movement gives, would not.
        Assert.Equal(1, drops.Object.Rotation.Length(), 0.01f);
    }
}
