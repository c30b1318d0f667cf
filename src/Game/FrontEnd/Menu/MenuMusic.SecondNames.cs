namespace Velorn.Game.FrontEnd;

/// <summary>Lowers the music for a while, for an event of the scene. No level asks for it yet.</summary>
internal sealed class MenuMusic(MenuController menu)
{
    /// <summary>Decibels a second.</summary>
    private const float FadeSpeed = 15;

    private Routine? lowering;
    private float before;

    private float Level
    {
        get => menu.World.Sound.Levels[SoundLevels.Music];
        set => menu.World.Sound.Levels[SoundLevels.Music] = value;
    }

    /// <param name="level">In decibels.</param>
    /// <param name="seconds">How long it stays there. Then it is at once as it was.</param>
    public void Lower(float level, float seconds, float speed)
    {
        // Lowered once more meanwhile, it still comes back as it was at first.
        if (lowering is not { IsDone: false })
            before = Level;
        menu.StopRoutine(lowering);
        lowering = menu.StartRoutine(LowerFor(level, seconds, FadeSpeed * speed));
    }

    private IEnumerator<Wait> LowerFor(float level, float seconds, float speed)
    {
        while (Level > level)
        {
            Level = MathF.Max(level, Level - speed * menu.World.Time.RealDelta);
            yield return Wait.NextFrame;
        }
        var lowered = Level;
        yield return Wait.RealSeconds(seconds);
        // Somebody may have set it meanwhile.
        if (Level == lowered)
            Level = before;
    }
}
