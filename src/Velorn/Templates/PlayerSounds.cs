namespace Velorn.Templates;

/// <summary>The player's sounds.</summary>
public static class PlayerSounds
{
    public static void AddTo(Controls player)
    {
        player.jumpSounds = All("Player/Jump", 3);
        player.hurtSounds = All("Player/Hurt", 3);
        player.deathSounds = All("Player/Death", 2);
        player.laserAdditionalDamageSounds = All("Player/Burn", 2);
        player.reloadSounds = [Sound("Devices/LampOn")];
        player.jumpStartAirSound = Sound("Player/JumpStartAir");
        player.jumpEndAirSound = Sound("Player/JumpEndAir");
        player.healSound = Sound("Player/Heal");
        player.healthpackPickupSound = Sound("Pickups/Health");
        player.taserAmmoPickupSound = Sound("Pickups/Ammo");
        player.heartbeatSlowLoopSound = Sound("Player/HeartbeatSlow");
        player.heartbeatFastLoopSound = Sound("Player/HeartbeatFast");
        player.squashSound = Sound("Player/Squash");
        player.gunPickupSound = Sound("Pickups/Taser");

        player.jetPackPickupSound = Sound("Pickups/JetPack");
        player.jetPackUseSound = Sound("JetPack/Start");
        player.jetPackUseInSequenceSound = Sound("JetPack/Start");
        player.jetpackLoopSound = Sound("JetPack/Loop");
        player.jetPackStopUseSound = Sound("JetPack/Stop");
        player.jetPackStopOverheatedSound = Sound("JetPack/Overheated");
        player.jetPackLowFuelSound = Sound("JetPack/LowFuel");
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
