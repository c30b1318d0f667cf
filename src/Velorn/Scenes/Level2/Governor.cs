/*
 * Builds a spinning head on a post and a separate dial on the wall, and animates both from one
 * number, speed, which runs from 0 (still) to 1 (full). Drive only sets the direction and plays a
 * sound; OnFrame then moves speed over the following frames, and Show turns it into angles for
 * head, arms and hand. Leave jumps straight to either end state without a sound. Build has to fill
 * head, hand, arms and voice first, as the other methods use them as they stand.
 */
namespace Velorn.Scenes.Level2;

/// <summary>
/// A centrifugal governor and a dial as high as the wall, which show whether there is current: the balls fly and the hand trembles in the
/// red, or all of it sinks and stands still.
/// </summary>
internal sealed class Governor : Component
{
    /// <summary>
    /// Raised and Sunk are the arms' angles in degrees from hanging straight down. The pivots sit
    /// 0.12 off the axis, so a ball's middle circles at 0.12 + 1.15 * sin 58° = 1.10 at full speed
    /// and at 0.30 when sunk.
    /// </summary>
    private const float High = 3, Arm = 1.15f, Raised = 58, Sunk = 9;

    /// <summary>The hand's angles with and without current.</summary>
    private const float Full = 105, None = -120;

    /// <summary>Seconds for one turn, and for running up and down.</summary>
    private const float Turn = 6 * Workshop.Eighth, RunsUp = 1.6f, RunsDown = 3;

    private SceneObject head = null!, hand = null!;
    private SceneObject[] arms = [];
    private AudioSource voice = null!;
    /// <summary>
    /// Starts as running, which agrees with the raised arms and the hand at -Full that the builders
    /// set.
    /// </summary>
    private bool isDriven = true;
    private float speed = 1, turned;

    /// <param name="at">The post's foot.</param>
    /// <param name="dial">The dial's middle, on the wall behind it.</param>
    public static Governor Build(SceneObject room, Vector3 at, Vector3 dial)
    {
        var post = room.Group("Governor", at);
        post.Detail("Foot", Forms.Turned("Governor foot", 32, new(0.07f, 0.98f), new(0.13f, 0.96f), new(0.2f, 0.9f), new(0.3f, 0.8f), new(0.34f, 0.3f), new(0.6f, 0.12f), new(0.6f, 0)), Palette.Casing);
        post.Detail("Band", Forms.Ring(0.28f, 0.36f, 0.08f, 32), Palette.Brass, new(0, 0.7f, 0));
        post.Detail("Post", Shapes.Cylinder(0.07f, High - 0.8f, 24), Palette.Steel, new(0, (High + 0.8f) / 2, 0));
        post.Barrier("Hold", new(-0.5f, 0, -0.5f), new(0.5f, 2, 0.5f));
        post.Shine(new(-1, High + 0.6f, -1.4f), Palette.AmberLight, 2, 5, 0.3f);

        return post.Add<Governor>(made =>
        {
            (made.head, made.hand) = (BuildHead(post), BuildDial(room, dial));
            // The arms are picked by name, so BuildHead must go on calling them "Arm"; the cap is
            // left out.
            made.arms = [.. made.head.Children.Where(part => part.Name == "Arm")];
            made.voice = post.Group("Voice", new(0, High, 0)).Add<AudioSource>(source => (source.Is3D, source.MinDistance, source.MaxDistance) = (true, 4, 30));
        });
    }

    /// <summary>It runs up, or down.</summary>
    public void Drive(bool isOn)
    {
        // Without this, a repeated call with the same state would start the sound again.
        if (isDriven == isOn)
            return;
        isDriven = isOn;
        voice.Play(AudioClip.Load($"Sounds/Devices/Generator{(isOn ? "On" : "Off")}.ogg"));
    }

    /// <summary>As it is long after that.</summary>
    public void Leave(bool isOn)
    {
        (isDriven, speed) = (isOn, isOn ? 1 : 0);
        Show();
    }

    protected override void OnFrame()
    {
        // At rest nothing needs moving: the frame in which speed reached 0 has already called
        // Show.
        if (!isDriven && speed == 0)
            return;
        // A full run takes RunsUp or RunsDown seconds, and a change midway goes on from the
        // present speed: 1.5 s without current leave 0.5, from where running up takes 0.8 s.
        speed = Smoothing.MoveTowards(speed, isDriven ? 1 : 0, Time.Delta / (isDriven ? RunsUp : RunsDown));
        turned = (turned + 360 * speed * Time.Delta / Turn) % 360;
        Show();
    }

    private void Show()
    {
        // Eases both ends of the linear speed. At speed 0.25 this is 0.156, which puts the arms at
        // 16.7° and the hand at about 85° before trembling.
        var raised = Smoothing.SmoothStep(0, 1, speed);
        head.LocalAngles = new(0, turned, 0);
        // The sign of the pivot's x makes the two arms mirror each other.
        foreach (var arm in arms)
            arm.LocalAngles = new(0, 0, MathF.Sign(arm.LocalPosition.X) * Smoothing.Lerp(Sunk, Raised, raised));
        // Scaled by speed, so the hand stands still at rest and strays by at most 3.4° at full
        // speed.
        var trembling = speed * (2 * MathF.Sin(Time.Now * 23) + 1.4f * MathF.Sin(Time.Now * 37));
        hand.LocalAngles = new(0, 0, trembling - Smoothing.Lerp(None, Full, raised));
    }

    private static SceneObject BuildHead(SceneObject post)
    {
        var head = post.Group("Head", new(0, High, 0));
        head.Moving("Cap", Forms.Turned("Governor cap", 32, new(0.001f, 0.2f), new(0.06f, 0.18f), new(0.09f, 0.12f), new(0.17f, 0.09f), new(0.17f, -0.09f), new(0.11f, -0.14f), new(0.06f, -0.14f)), Palette.Brass);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The group's origin is the pivot, and rod and ball hang below it, so turning the
            // group swings both.
            var arm = head.Group("Arm", new(side * 0.12f, 0, 0));
            arm.LocalAngles = new Vector3(0, 0, side * Raised);
            arm.Moving("Rod", Shapes.Cylinder(0.025f, Arm, 14), Palette.Steel, new(0, -Arm / 2, 0));
            arm.Moving("Ball", Shapes.Sphere(0.21f, 28), Palette.Brass, new(0, -Arm, 0));
        }
        return head;
    }

    /// <returns>Its hand.</returns>
    private static SceneObject BuildDial(SceneObject room, Vector3 at)
    {
        const float Radius = 2, Tick = 15;
        var dial = room.Group("Dial", at);
        Vector3 facing = new(-90, 0, 0);
        dial.Detail("Face", Forms.Disc(Radius, 0.06f, 64), face, new(0, 0, -0.07f), facing);
        dial.Detail("Rim", Forms.Ring(Radius - 0.05f, Radius + 0.14f, 0.24f, 64), Palette.Brass, new(0, 0, -0.1f), facing);
        MeshBuilder ticks = new(), danger = new();
        // Gives 17 ticks from -120 to 120, with every fourth one long. Those above 60 (75, 90, 105
        // and 120) go into the red mesh, so the hand at Full = 105 points into the red.
        for (var (i, angle) = (0, None); angle <= -None; i++, angle += Tick)
        {
            // The length is taken off inwards, so long and short ticks end on the same outer
            // circle, at 1.84. The angle is negated just as in Show; both must keep the same
            // sense, or the hand would point at the wrong tick.
            var (turn, length) = (Angles.FromEuler(0, 0, -angle), i % 4 == 0 ? 0.42f : 0.2f);
            (angle > 60 ? danger : ticks).Add(Shapes.Box(i % 4 == 0 ? 0.1f : 0.05f, length, 0.01f), Vector3.Transform(new Vector3(0, Radius - 0.16f - length / 2, -0.08f), turn), turn);
        }
        dial.Fine("Ticks", ticks.Build("Ticks", isMeasured: false), [Palette.Dark]);
        dial.Fine("Danger", danger.Build("Danger", isMeasured: false), [Palette.Vermilion]);
        dial.Shine(new(0, 0, -1.4f), Palette.Hex("FFE6BE"), 2.2f, 9, 1);

        // Shifted by 0.6 along its length of 2, the bar reaches from -0.4 to 1.6, a short tail and
        // a long tip. The mesh origin stays at the hub, about which Show turns it.
        var build = new MeshBuilder().Add(Shapes.Box(0.12f, Radius, 0.02f), new(0, Radius / 2 - 0.4f, 0));
        build.Add(Shapes.Cylinder(0.2f, 0.05f, 28), default, Angles.FromEuler(90, 0, 0));
        // A shadow would lie across the rim like a seam.
        return dial.Fine("Hand", build.Build("Hand", isMeasured: false), [Palette.Dark], new(0, 0, -0.13f), new(0, 0, -Full));
    }

    private static readonly Material face = Palette.Glowing("Dial's face", Palette.Hex("F2E3C2"), 0.85f);
}
