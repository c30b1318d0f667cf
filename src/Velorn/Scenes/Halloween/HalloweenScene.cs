/*
 * Puts the night around a garden, then adds the pumpkins and their manager, and the player last.
 * BuildPumpkins searches the finished garden for the clock's hands, so NightGarden.Build has to
 * come before it. The manager receives the hands, a pumpkin to copy and the places where pumpkins
 * appear.
 */
namespace Velorn.Scenes.Halloween;

/// <summary>The Halloween level: a garden at night with hopping pumpkins.</summary>
public sealed class HalloweenScene : Scene
{
    public static readonly Level Level = new(GameScene.Halloween, LevelKind.Halloween)
    {
        Start = Loadout.Taser,
        Floor = FootStepController.FloorType.GRASS,
        Help = [new("velornoween-hints")],
    };

    public override void Build(World world)
    {
        Night.Build(world);
        var level = new SceneObject(world, "LevelDesign");
        var garden = level.Group("Garden");
        NightGarden.Build(garden);
        garden.Start(new(0, 0, -10));
        BuildPumpkins(garden);
        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = player.m_levelDynamicClip = AudioClip.Load("Music/MemoriesDynamic.ogg");
            player.view.Camera.FarPlane = Sky.FarPlane;
        });
    }

    private static void BuildPumpkins(SceneObject garden)
    {
        var patch = garden.Group("Pumpkins");
        var first = patch.Group("First", new(-5, 1, 11.5f));
        var spawns = new List<SceneObject>();
        // Eight places on a circle of radius 12, inside the garden's 14. The half step turns them
        // off the axes: the first is at 22.5 degrees, about (4.6, 5, 11.1).
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            spawns.Add(patch.Group($"Spawn {i}", new(sin * 12, 5, cos * 12)));
        }
        var voice = patch.Add<AudioSource>();
        var pumpkin = Pumpkins.Hopping(patch);
        // Switched off, as it serves the manager as a pattern and should not hop about itself.
        pumpkin.SetActive(false);
        // The lookup of Dial and Hands goes by name: renaming either group in NightGarden breaks
        // it here.
        patch.Add<HalloweenManager>(made =>
        {
            made.clockHands = garden.FindChild("Dial")!.FindChild("Hands");
            (made.pumpkinRef, made.pumpkinParent, made.firstSpawn, made.allSpawns) = (pumpkin, patch, first, spawns);
            // Short intervals, so that a wave is not stopped by shooting its first pumpkin.
            (made.m_audio1, made.maxPks, made.spawnDelay) = (voice, 5, 0.25f);
            (made.m_spawnSound, made.m_looseSound) = (AudioClip.Load("Sounds/Events/PumpkinLaugh.ogg"), AudioClip.Load("Sounds/Events/Lost.ogg"));
        });
    }
}
