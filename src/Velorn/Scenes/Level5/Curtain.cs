namespace Velorn.Scenes.Level5;

/// <summary>The stage's curtain, and the cinematic in which it opens and both desks are enabled.</summary>
internal sealed class Curtain
{
    private const float OpenFrom = 1.2f, OpenFor = 4.2f;

    private readonly PlayAnimation cloth;

    public Curtain(SceneObject room, float z, float width, float height, SceneObject shots)
    {
        var half = width / 2;
        var curtain = room.Group("Curtain", new(0, 0, z));
        var clip = new AnimationClip("Open");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var name = side < 0 ? "Left" : "Right";
            // It hangs on the wall and reaches to the middle.
            var wing = new SceneObject(name, curtain) { LocalPosition = new(side * half, 0, 0) };
            wing.Detail("Cloth", Pleats(-side * (half + 0.15f), height), Natural.Velvet);
            clip.Scale(name, (0, Vector3.One), (OpenFor, new(0.13f, 1, 1)));
        }
        curtain.Detail("Rail", Shapes.Box(width, 0.08f, 0.1f), Palette.Brass, new(0, height - 0.1f, 0));
        curtain.Barrier("Barrier", new(-half, 0, -0.15f), new(half, height, 0.15f));
        curtain.Add<ClipPlayer>().Add(clip.Show("Barrier", (0, true), (OpenFor * 0.5f, false)));
        cloth = curtain.Add<PlayAnimation>();

        Vector3 eye = new(0, 2.2f, z - 12), desks = new(0, 1.6f, z);
        Opening = shots.Shot(Shots.Path("CurtainOpens", (0, eye, desks), (OpenFrom, eye, desks), (8, new(0, 1.9f, z - 3.5f), new(0, 1.5f, z + 6)), (9, new(0, 1.9f, z - 3.4f), new(0, 1.5f, z + 6)))
            .Call(OpenFrom + 2.4f, nameof(OpenCurtainKineController.SetLogPupitreUsable))
            .Call(OpenFrom + 3, nameof(OpenCurtainKineController.SetPandoraPupitreUsable)))
            .At(OpenFrom, curtain);
        Desks = Opening.Object.Add<OpenCurtainKineController>();
        // Its component must exist before the level starts, although it then hides itself.
        Opening.Object.SetActive(true);
    }

    public KineScript Opening { get; }

    public OpenCurtainKineController Desks { get; }

    /// <summary>Open for players who start later.</summary>
    public void IsOpenFrom(CheckpointController checkpoint) => checkpoint.onSpawn.Add(cloth, nameof(PlayAnimation.ActivateInstant));

    /// <summary>From the wall towards the middle, with folds that show from both sides.</summary>
    private static Mesh Pleats(float reach, float height)
    {
        const int Folds = 13, Steps = 6;
        const float Depth = 0.2f;
        var build = new MeshBuilder();
        var count = Folds * Steps;
        for (var side = 0; side < 2; side++)
        {
            var facing = side == 0 ? -1 : 1;
            var previous = -1;
            for (var i = 0; i <= count; i++)
            {
                var turn = MathF.Tau * i / Steps;
                var (x, z) = (reach * i / count, MathF.Sin(turn) * Depth);
                var slope = MathF.Cos(turn) * Depth * MathF.Tau * Folds / reach;
                var normal = Vector3.Normalize(new Vector3(-slope, 0, 1)) * facing;
                var at = build.Vertex(new(x, height - 0.1f, z + facing * 0.004f), normal, new(x, 0));
                // Into the floor: a gap below the folds would be a row of dots from afar.
                build.Vertex(new(x, -0.01f, z + facing * 0.004f), normal, new(x, height));
                if (i > 0)
                {
                    // Seen from its own side, the next fold lies left or right.
                    if (reach * facing < 0)
                        build.Quad(previous, at, at + 1, previous + 1);
                    else
                        build.Quad(at, previous, previous + 1, at + 1);
                }
                previous = at;
            }
        }
        return build.Build("Curtain");
    }
}
