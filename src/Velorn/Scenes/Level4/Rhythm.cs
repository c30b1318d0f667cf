namespace Velorn.Scenes.Level4;

/// <summary>
/// Watches the carousel's horses for whoever wants to step in: a lamp and a bell tell that one has just passed, and after a
/// hit a rope keeps him out of the next one's way. It is in the carousel's middle; angles are counted as the horses run.
/// </summary>
internal sealed class Rhythm : Component
{
    /// <summary>How near a horse is, in degrees, when the lamp warns, and how far the last one must have passed.</summary>
    public const float Near = 48;
    private const float Past = 12;

    /// <summary>The same for whoever stands in its way: he has stopped to look at something else.</summary>
    private const float NearToStanding = 75;

    /// <summary>The bell rings first. Its name comes when there is just time to step aside.</summary>
    private const float NearEnoughToName = 60;

    /// <summary>Seconds until he has truly stopped: whoever runs into the bars while he steers round the bend soon runs on.</summary>
    private const float Stopped = 0.3f;

    /// <summary>Seconds between two rings of a horse that warns.</summary>
    private const float Pause = 0.3f;

    private readonly List<(SceneObject Rope, float End)> closed = [];

    public ScieScript[] horses = [];

    /// <summary>The angle of the gate with the lamp.</summary>
    public float gate;

    /// <summary>Shown while the way is free, and while a horse comes.</summary>
    public SceneObject free = null!, taken = null!;

    public AudioSource bell = null!;

    /// <summary>Rung by a horse that comes up to whoever stands in its way, between these distances from the middle.</summary>
    public AudioSource warning = null!;
    public float from, to;

    /// <summary>The distance of their lane from the middle, and how far from it somebody is still hit.</summary>
    public float lane, reach;

    /// <summary>The light before each horse.</summary>
    public SceneObject[] ways = [];

    private float rings, stoodFor;
    private bool isNamed;

    /// <summary>The free angle between two horses.</summary>
    private float Apart => 360f / horses.Length;

    /// <summary>Closes a rope until the next horse has passed its end.</summary>
    public void Close(SceneObject rope, float end)
    {
        rope.SetActive(true);
        closed.Add((rope, end));
    }

    protected override void OnFrame()
    {
        var isRunning = horses[0].activated;
        for (var i = 0; i < ways.Length; i++)
        {
            ways[i].SetActive(isRunning);
            ways[i].LocalAngles = new(0, AngleOf(Object.ToLocal(horses[i].Object.Position)), 0);
        }
        if (isRunning)
            Warn();
        var isFree = !isRunning || Distance(gate) is var next && next > Near && next < Apart - Past;
        if (isFree != free.Active)
        {
            free.SetActive(isFree);
            taken.SetActive(!isFree);
            if (isFree && isRunning)
                bell.Play();
        }
        for (var i = closed.Count - 1; i >= 0; i--)
        {
            if (isRunning && Distance(closed[i].End) < Apart - Past)
                continue;
            closed[i].Rope.SetActive(false);
            closed.RemoveAt(i);
        }
    }

    private void Warn()
    {
        if (Controls.Instance is not { } player)
            return;
        var place = Object.ToLocal(player.Object.Position) with { Y = 0 };
        var isHit = MathF.Abs(place.Length() - lane) < reach;
        stoodFor = player.StandsStill ? stoodFor + Time.Delta : 0;
        // Whoever walks on is soon where no horse comes, and would still read it there.
        if (isNamed && !(isHit && player.StandsStill))
        {
            isNamed = false;
            player.guiController?.EndWarning();
        }
        rings -= Time.Delta;
        if (!player.CanControlCharacter() || place.Length() < from || place.Length() > to)
            return;
        var next = Next(AngleOf(place));
        if (next.Left > (player.StandsStill ? NearToStanding : Near))
            return;
        var isRinging = rings <= 0;
        if (isRinging)
        {
            rings = Pause;
            warning.Object.Position = next.Horse.Object.Position;
            warning.Play();
        }
        if (!isHit || stoodFor < Stopped || next.Left > NearEnoughToName || isNamed && !isRinging)
            return;
        isNamed = true;
        player.guiController?.WarnOf(new Harm(HarmKind.Horse, next.Horse.Object.Position + Vector3.UnitY), player);
    }

    /// <summary>Degrees that the next horse has to run to that angle.</summary>
    private float Distance(float angle) => Next(angle).Left;

    private (ScieScript Horse, float Left) Next(float angle)
    {
        var next = (Horse: horses[0], Left: 360f);
        foreach (var horse in horses)
        {
            var left = angle - AngleOf(Object.ToLocal(horse.Object.Position));
            left -= 360 * MathF.Floor(left / 360);
            if (left < next.Left)
                next = (horse, left);
        }
        return next;
    }

    private static float AngleOf(Vector3 place) => MathF.Atan2(place.X, place.Z) * Angles.ToDegrees;
}
