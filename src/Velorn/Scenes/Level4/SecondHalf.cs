namespace Velorn.Scenes.Level4;

/// <summary>The second half of the chapter, from the aviary to the white room.</summary>
internal sealed class SecondHalf
{
    private readonly Planetarium planetarium;
    private readonly KineScript waking;

    public SecondHalf(SceneObject level, Exit from)
    {
        var shots = new SceneObject(level.World, "CameraAnimations");
        planetarium = new Planetarium(level, Aviary.Build(level, from, shots));
        var up = CityLift.Build(level, "Dark lift", planetarium.Exit, PowerHouse.ComingUp, out var lift, "DarkLift1");
        CityLift.ShowRising(lift.Object.Parent!);
        CityLift.SaysLater(lift, "DarkLift2");
        // It speaks of the moons, so it is only found once they were counted.
        // Beside the button, so that nobody takes it unseen. Clear of the post, on which it would look like a knob.
        Recordings.Build(lift.Object, 12, new(1.1f, 1.2f, 0.95f));
        var way = PowerHouse.Build(level, up, lift.onActivate, out var city);
        planetarium.Door.m_onOpen.Add(city, nameof(SceneObject.SetActive), true);
        Ward.Build(level, GreatStair.Build(level, CityLift.Build(level, "City lift", way, 8, out _, "CityLift1", "CityLift2"), shots), shots);
        // The city isn't visible from the white room.
        level.LeftBehind().Add(city, nameof(SceneObject.SetActive), false);
        waking = White.Build(level, shots);
        waking.onFinishedPlaying.Add(city, nameof(SceneObject.SetActive), false);
    }

    /// <summary>Creates the events that need the player's components.</summary>
    public void Meet(Controls player)
    {
        planetarium.OpenWindow(player);
        player.wakeUpAfterCrashAnim = waking.Object;
    }
}
