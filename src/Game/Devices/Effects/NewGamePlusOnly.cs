namespace Velorn.Game.Devices;

/// <summary>Only exists in a new game after an ending.</summary>
public sealed class NewGamePlusOnly : Component
{
    protected override void OnEnable()
    {
        if (!GameProgress.IsNewGamePlus.Value)
            Object.SetActive(false);
    }
}
