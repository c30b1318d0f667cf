namespace Velorn.Game.Player;

/// <summary>The way into the changed state and out of it; <see cref="SoulEffects"/> is the state.</summary>
public sealed partial class Controls
{
    /// <summary>The cinematic in which he wakes up changed.</summary>
    public SceneObject? wakeUpAfterCrashAnim;

    internal readonly SoulEffects soulEffects;

    public bool soulEffectsActive => soulEffects.IsActive;

    internal IEnumerator<Wait> SoulEffectsStartAnimation() => soulEffects.Begin();

    /// <summary>For a scene's event: the player is himself again.</summary>
    public void RemoveSoulEffectsGradually() => StartRoutine(soulEffects.End());

    /// <summary>In the last chapter the state ends behind the first room.</summary>
    public bool HasSoulEffects()
    {
        if (soulEffectsActive && Journey.Level.Start.HasFlag(Loadout.SoulEffects) && HasLeftFirstRoom)
            soulEffects.EndAtOnce();
        return soulEffectsActive;
    }

    private void RestoreSoulEffects()
    {
        soulEffects.IsActive = false;
        if (Journey.Loadout.HasFlag(Loadout.SoulEffects))
            StartRoutine(soulEffects.Restore());
        else if (Journey.Level.Start.HasFlag(Loadout.SoulEffects))
            SoulEffects.ReturnTouchHelp();
    }
}
