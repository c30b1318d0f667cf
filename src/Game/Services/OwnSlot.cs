namespace Velorn.Game.Services;

/// <summary>What the games service told of the player who is playing.</summary>
internal sealed class OwnSlot
{
    public static OwnSlot Current => Profile.Current.Get<OwnSlot>();

    /// <summary>His save slot. Without one, the save is only written to its file.</summary>
    public SavedGameSlot? Slot { get; set; }

    /// <summary>How far he is with the achievements that have steps, in percent.</summary>
    public Dictionary<string, double> Progress { get; } = [];
}
