namespace Velorn.Game.Tests.Player;

/// <summary>
/// The whole order of scenes, each level a long floor along z: start at 0, checkpoints "Room1" at 10 and "Room2" at
/// 20, the end at 40. Nothing but the player's own rules acts in it.
/// </summary>
public abstract class LevelTest : GameTest
{
    protected LevelTest()
    {
        for (var scene = GameScene.Boot; scene <= GameScene.Christmas; scene++)
        {
            if (!Has(scene))
                continue;
            var name = scene.ToString();
            World.Add(Describe(scene), () => new Corridor(name, Furnish));
        }
        World.Templates.Add("Templates/GUI/SoulEffects", overlay =>
        {
            overlay.Add<Panel>();
            _ = new SceneObject("SnowHolder", overlay);
            _ = new SceneObject("Black", overlay);
        });
        Session.HadMenu = true;
        FrontEnd = FrontEndTemplate.Build(World);
    }

    protected MenuController FrontEnd { get; }

    protected Controls Player => Controls.Instance!;

    protected static string Saved(string key) => VelornSave.GetString(key, "", true);

    /// <summary>The chapters follow each other. Who is in one has the taser, but for the first and the last.</summary>
    protected virtual Level Describe(GameScene scene)
    {
        var number = (int)scene - 1;
        return scene switch
        {
            >= GameScene.Level1 and <= GameScene.TreeEnding => new Level(scene, LevelKind.Chapter)
            {
                Chapter = Math.Min(number, 5),
                Start = number switch
                {
                    1 => Loadout.Nothing,
                    2 => Loadout.Taser,
                    3 or 4 => Loadout.Taser | Loadout.JetPack,
                    5 => Loadout.BlowTorch | Loadout.SoulEffects,
                    _ => Loadout.BlowTorch,
                },
                Next = number < 5 ? scene + 1 : null,
                BeginsStory = number == 1,
                Greeting = number == 2 ? ["WhatsThisPlace1"] : [],
                LastWords = number == 4 ? ["ReachWhiteDoor1"] : [],
                EndsGame = number >= 5,
            },
            GameScene.Bonus => new Level(scene, LevelKind.Bonus),
            GameScene.Halloween => new Level(scene, LevelKind.Halloween),
            GameScene.Christmas => new Level(scene, LevelKind.Christmas),
            GameScene.Endless => new Level(scene, LevelKind.Endless),
            _ => new Level(scene, LevelKind.Trial),
        };
    }

    /// <summary>An edition may lack some.</summary>
    protected virtual bool Has(GameScene scene) => true;

    /// <summary>What a test adds to every level.</summary>
    protected virtual void Furnish() { }

    protected void Enter(int level)
    {
        World.Scenes.Load(GameScenes.OfLevel(level));
        PassFrames(1);
        Pass(0.5f);
    }

    /// <summary>Puts the player down somewhere on the floor and lets him arrive.</summary>
    protected void GoTo(float z, float x = 0)
    {
        Player.Object.Position = new Vector3(x, 1.05f, z);
        Pass(0.1f);
    }

    protected static SceneObject Volume(string name, string tag, Vector3 centre, Vector3? size = null, SceneObject? parent = null)
    {
        var volume = new SceneObject(name, parent) { Position = centre, Tag = tag };
        volume.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (size ?? new Vector3(3, 3, 1), true));
        return volume;
    }

    protected sealed class Corridor(string name, Action furnish) : Scene
    {
        public override void Build(World world)
        {
            new SceneObject("Utils").Add<Utils>();
            if (name is "Boot" or "Menu")
                return;
            var floor = new SceneObject("Floor") { Position = new Vector3(0, -0.5f, 20) };
            floor.Add<BoxCollider>(box => box.Size = new Vector3(20, 1, 60));
            new SceneObject("GUI").Add<GUIController>();
            var checkpoints = new SceneObject("Checkpoints");
            _ = new SceneObject("Start", checkpoints) { Position = new Vector3(0, 1.05f, 0) };
            AddCheckpoint("Room1", 10, checkpoints);
            AddCheckpoint("Room2", 20, checkpoints);
            AddCheckpoint("End", 40, checkpoints);
            PlayerTemplate.Build(world, new Vector3(0, 1.05f, 0));
            furnish();
        }

        private static void AddCheckpoint(string name, float z, SceneObject parent)
        {
            var checkpoint = Volume(name, "Checkpoint", new Vector3(0, 1.5f, z), parent: parent);
            checkpoint.Add<CheckpointController>();
            _ = new SceneObject("Spawn", checkpoint) { Position = new Vector3(1, 2, z), WorldAngles = new Vector3(0, 90, 0) };
        }
    }
}
