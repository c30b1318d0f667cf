namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Loudness"/> for scenes and menus.</summary>
public sealed partial class Controls
{
    public AudioClip? m_levelNormalMusicClip;
    public AudioClip? m_levelDynamicClip;

    /// <summary>What the place sounds like from far away, while the music rests.</summary>
    public AudioClip? levelStillness;

    internal Loudness loudness = null!;

    public void AllowSFXToRestore() => loudness.AllowEffects();

    private void RestoreSoundAfterPause()
    {
        if (dialogOnPause)
        {
            Hud.RestoreInGameDialogsList();
            Hud.PauseDialog(false);
        }
        loudness.ReturnFromPause(dialogOnPause);
        dialogOnPause = false;
    }
}
