namespace Velorn.Templates;

/// <summary>The player's sounds.</summary>
public static class PlayerSounds
{
    public static void AddTo(Controls player)
    {
        var clips = player.clips;
        clips.Jump = All("Player/Jump", 3);
        clips.Hurt = All("Player/Hurt", 3);
        clips.Death = All("Player/Death", 2);
        clips.Burn = All("Player/Burn", 2);
        clips.Reload = [Sound("Devices/LampOn")];
        clips.JumpAir = Sound("Player/JumpStartAir");
        clips.LandingAir = Sound("Player/JumpEndAir");
        clips.Heal = Sound("Player/Heal");
        clips.HealthPickup = Sound("Pickups/Health");
        clips.AmmoPickup = Sound("Pickups/Ammo");
        clips.SlowHeartbeat = Sound("Player/HeartbeatSlow");
        clips.FastHeartbeat = Sound("Player/HeartbeatFast");
        clips.Squash = Sound("Player/Squash");
        clips.TaserPickup = Sound("Pickups/Taser");

        clips.JetPackPickup = Sound("Pickups/JetPack");
        clips.JetPackStart = Sound("JetPack/Start");
        clips.JetPackRestart = Sound("JetPack/Start");
        clips.JetPackLoop = Sound("JetPack/Loop");
        clips.JetPackStop = Sound("JetPack/Stop");
        clips.JetPackOverheated = Sound("JetPack/Overheated");
        clips.JetPackLowFuel = Sound("JetPack/LowFuel");
        var rush = new SceneObject("AirRush", player.Object);
        rush.Add<AirRush>(made => made.sound = rush.Add<AudioSource>(source => (source.Clip, source.Loop, source.Volume) = (Sound("JetPack/Rush"), true, 0)));

        if (player.Get<FootStepController>() is { } feet)
            AddTo(feet);
    }

    private static void AddTo(FootStepController feet)
    {
        feet.m_metalSounds = All("Steps/MetalStep", 6);
        feet.m_woodSounds = All("Steps/WoodStep", 6);
        feet.m_grassSounds = All("Steps/GrassStep", 6);
        feet.m_rockySounds = All("Steps/RocksStep", 6);
        feet.m_waterSounds = All("Steps/WaterStep", 6);
        feet.m_snowSounds = All("Steps/SnowStep", 6);
        feet.m_metalReceptionSounds = All("Steps/MetalLanding", 3);
        feet.m_woodReceptionSounds = All("Steps/WoodLanding", 3);
        feet.m_grassReceptionSounds = All("Steps/GrassLanding", 3);
        feet.m_rockyReceptionSounds = All("Steps/RocksLanding", 3);
        feet.m_waterReceptionSounds = All("Steps/WaterLanding", 3);
        feet.m_snowReceptionSounds = All("Steps/SnowLanding", 3);
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/{name}.ogg");

    private static AudioClip[] All(string name, int count)
    {
        var clips = new AudioClip[count];
        for (var i = 0; i < count; i++)
            clips[i] = Sound(name + (i + 1));
        return clips;
    }
}
