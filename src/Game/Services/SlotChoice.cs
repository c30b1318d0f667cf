namespace Velorn.Game.Services;

/// <summary>The way to the next player: which slots there are, and which is being opened. Until it is read, the one before plays on.</summary>
internal sealed class SlotChoice
{
    /// <summary>Let the player choose a slot instead of continuing with the last one.</summary>
    public bool IsAskedFor { get; set; }

    public int Found { get; set; }

    /// <summary>The slot to go on with. Null for a new one.</summary>
    public SavedGameSlot? Next { get; set; }

    public bool IsNew { get; set; }

    /// <summary>The new slot is for another player, who starts with an empty save.</summary>
    public bool StartsEmpty { get; set; }

    /// <summary>He was signed out, and is again if he chooses nobody.</summary>
    public bool IsForSignIn { get; set; }

    /// <summary>Slots of an earlier version, which are converted before one is chosen.</summary>
    public List<SavedGameSlot> Old { get; set; } = [];

    /// <summary>A game of an earlier version that has no slot yet.</summary>
    public OrderedDictionary<string, string>? OldGuest { get; set; }

    public bool MayHaveOld { get; set; } = true;
    public bool IsConverting { get; set; }
    public bool AllConverted { get; set; }
}
