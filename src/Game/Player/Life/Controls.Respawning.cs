namespace Velorn.Game.Player;

/// <summary>Others ask for the player's return, and about it; <see cref="Respawn"/> brings him back.</summary>
public sealed partial class Controls
{
    internal readonly Respawn respawn;

    /// <summary>He has died in this level, and came back when it was loaded anew.</summary>
    public bool WokeFromDeath => respawn.HasWoken;

    public bool canRequestToRespawn
    {
        get => respawn.IsOffered;
        set => respawn.IsOffered = value;
    }

    /// <summary>Whether the player has come through a checkpoint beyond the first room since the level was loaded.</summary>
    internal bool HasLeftFirstRoom
    {
        get
        {
            var last = lastCheckPoint.Exists() && lastCheckPoint.Name == "Spawn" ? lastCheckPoint.Parent : lastCheckPoint;
            return last.Exists() && !Level.IsFirstRoom(last.Name);
        }
    }

    internal static void ForgetVisit() => Respawn.ForgetVisit();
}
