namespace Velorn.Game.Player;

/// <summary>Shortcuts for playing dialogs.</summary>
public sealed partial class Controls
{
    public void PlayDialog(string[] _clipNames, float _delay, bool _canBeRepeated, bool _interrupt) =>
        Hud.PlayDialog(_clipNames, _delay, _canBeRepeated, _interrupt, false, false, null);

    public void ShowSubtitle(string key, float duration)
    {
        if (World.Texts.Get(key).Length > 0)
            Hud.ShowSubtitle(key, duration - 0.3f, false, false);
    }

    public void AfterCrashDialogs() =>
        PlayDialog(["WakeFromBlack1", "WakeFromBlack2", "WakeFromBlack3", "WakeFromBlack4"], 0, true, false);
}
