/*
 * Takes requests for dialog clips and subtitles and returns at once, without a change to the
 * player's state.
 */
namespace Velorn.Game.Player;

/// <summary>The short way to let someone speak.</summary>
public sealed partial class Controls
{
    public void PlayDialog(string[] _clipNames, float _delay, bool _canBeRepeated, bool _interrupt) { }

    public void ShowSubtitle(string key, float duration) { }

    public void AfterCrashDialogs() { }

    public void InvertSubtitles() { }

    public void RestoreSubtitles() { }
}
