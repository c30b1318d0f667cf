namespace Velorn.Game.Player;

/// <summary>Keeping the player's exact place. Nothing in the game asks for it at present.</summary>
public sealed partial class Controls
{
    public void QuickSaveNow(string saveFileName) { }

    public void RequestQuickSave(bool fromPause) { }

    public void RequestQuickLoad(bool _fromPause) { }

    public void EarlyQuickSave() { }

    public void QuickLoadPositionNow(bool _isQuickSave) { }

    internal IEnumerator<Wait> TakeSaveScreenshotRoutine()
    {
        yield break;
    }
}
