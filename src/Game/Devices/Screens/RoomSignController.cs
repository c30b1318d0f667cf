namespace Velorn.Game.Devices;

/// <summary>A sign with another text for players who have finished the game.</summary>
public sealed class RoomSignController : Component
{
    /// <summary>The key of the other text. By default the normal key with "_SecondRun".</summary>
    public string secondRunOverride = "";

    protected override void OnEnable()
    {
        if (IMenu.Current?.GameFinishedOnce() == false || Get<LocalisedLabel>() is not { } sign)
            return;
        var key = secondRunOverride.Length > 0 ? secondRunOverride : sign.Key + "_SecondRun";
        if (World.Texts.Has(key))
            sign.Key = key;
    }
}
