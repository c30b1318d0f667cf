namespace Velorn.Scenes.Level4;

/// <summary>
/// Watches the carousel's horses for whoever wants to step in: a lamp and a bell tell that one has just passed, and after a
/// hit a rope keeps him out of the next one's way. It is in the carousel's middle; angles are counted as the horses run.
/// </summary>
internal sealed class Rhythm : Component
{
    /// <summary>How near a horse is, in degrees, when the lamp warns, and how far the last one must have passed.</summary>
    private const float Near = 48, Past = 12;

    private readonly List<(SceneObject Rope, float End)> closed = [];

    public ScieScript[] horses = [];

    /// <summary>The angle of the gate with the lamp.</summary>
    public float gate;

    /// <summary>Shown while the way is free, and while a horse comes.</summary>
    public SceneObject free = null!, taken = null!;

    public AudioSource bell = null!;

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

    /// <summary>Degrees that the next horse has to run to that angle.</summary>
    private float Distance(float angle)
    {
        var least = 360f;
        foreach (var horse in horses)
        {
            var place = Object.ToLocal(horse.Object.Position);
            var left = angle - MathF.Atan2(place.X, place.Z) * Angles.ToDegrees;
            least = MathF.Min(least, left - 360 * MathF.Floor(left / 360));
        }
        return least;
    }
}
