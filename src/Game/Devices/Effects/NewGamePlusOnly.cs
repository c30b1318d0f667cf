namespace Velorn.Game.Devices;

/// <summary>Only exists in a new game after an ending.</summary>
public sealed class NewGamePlusOnly : Component
{
    protected override void OnEnable() => Check();

    // The player may come after this one, so check again.
    protected override void OnStart() => Check();

    private void Check()
    {
        if (Controls.Instance != null && !GameProgress.IsNewGamePlus.Value)
            Object.SetActive(false);
    }
}
