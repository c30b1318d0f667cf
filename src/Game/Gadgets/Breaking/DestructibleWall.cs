namespace Velorn.Game.Gadgets;

/// <summary>A wall that can be brought down. It is seen as one piece until its first brick is hit.</summary>
public sealed class DestructibleWall : Component, IShotTarget
{
    /// <summary>How fast the bricks of an opening are thrown out of it: those beside the one that was hit, and the last.</summary>
    private const float FastFall = 4.5f, SlowFall = 2.2f;

    /// <summary>The shortest and the longest time that the bricks of an opening lie in the way.</summary>
    private const float ShortestLie = 5, LongestLie = 9;

    public MeshRenderer? originalMesh;
    public BrickMaterialController[] allParts = [];

    /// <summary>The bricks of the opening.</summary>
    public BrickMaterialController[] fakeBreakParts = [];
    public AudioSource? m_audioSource;
    public AudioClip[] m_generalBreakSounds = [];

    /// <summary>Where each brick belongs, in the order of the bricks.</summary>
    public Vector3[] originalPositions = [];
    public bool broken;
    public EventList onBreak = new();

    /// <summary>A brick was hit.</summary>
    public void OnBrickBroken()
    {
        if (broken)
            return;
        ShowBricks();
        broken = true;
        m_audioSource?.PlayOnce(Controls.PickRandom(m_generalBreakSounds));
        onBreak.Fire();
    }

    /// <summary>A shot at what is solid strikes the nearest brick that is not.</summary>
    public void OnShot(Vector3 point, Vector3 direction)
    {
        if (!broken)
            fakeBreakParts.Where(brick => brick.Exists()).MinBy(brick => Vector3.DistanceSquared(brick.Object.Position, point))?.OnShot(point, direction);
    }

    /// <summary>Throws out what stands in the opening, away from the player; the rubble soon leaves.</summary>
    public void Collapse()
    {
        if (fakeBreakParts.FirstOrDefault(brick => brick.Exists() && brick.broken) is not { } struck)
            return;
        var middle = struck.Object.Position;
        var isFromBehind = Controls.Instance is { } player && Vector3.Dot(middle - player.Object.Position, Object.Forward) < 0;
        var way = isFromBehind ? -Object.Forward : Object.Forward;
        foreach (var brick in fakeBreakParts)
        {
            if (!brick.Exists())
                continue;
            if (brick != struck)
            {
                var away = brick.Object.Position - middle;
                brick.ThrowOut(way * float.Lerp(FastFall, SlowFall, MathF.Min(1, away.Length() / 1.6f)) + away * 0.5f);
            }
            brick.CrumbleAfter(float.Lerp(ShortestLie, LongestLie, Random.Shared.NextSingle()));
        }
    }

    /// <summary>Stands open at once, as if it had been broken long ago.</summary>
    public void FakeBreak()
    {
        ShowBricks();
        foreach (var brick in fakeBreakParts)
        {
            if (brick.Exists())
                brick.FakeBreak();
        }
    }

    public void Unbreak()
    {
        broken = false;
        for (var i = 0; i < allParts.Length; i++)
        {
            if (!allParts[i].Exists())
                continue;
            allParts[i].Restore();
            (allParts[i].Object.LocalPosition, allParts[i].Object.LocalRotation) = (originalPositions[i], Quaternion.Identity);
            if (originalMesh != null && allParts[i].m_renderer is { } look)
                look.Enabled = false;
        }
        originalMesh?.Object.SetActive(true);
    }

    /// <summary>Used when the wall is built.</summary>
    public void GetAllBricks()
    {
        allParts = [.. Object.GetAllInChildren<BrickMaterialController>(includeInactive: true)];
        fakeBreakParts = [.. allParts.Where(brick => !brick.broken)];
        originalPositions = [.. allParts.Select(brick => brick.Object.LocalPosition)];
    }

    public void SetOriginalPositions(Vector3[] newOriginalPos) => originalPositions = newOriginalPos;

    private void ShowBricks()
    {
        originalMesh?.Object.SetActive(false);
        foreach (var brick in allParts)
        {
            if (!brick.Exists())
                continue;
            brick.Object.SetActive(true);
            if (originalMesh != null && brick.m_renderer is { } look)
                look.Enabled = true;
        }
    }
}
