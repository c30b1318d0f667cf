namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Respawn"/> for other classes.</summary>
public sealed partial class Controls
{
    /// <summary>The level was reloaded after his death.</summary>
    public bool WokeFromDeath => respawn.HasWoken;

    /// <summary>Whether the player has passed a checkpoint after the first room since the level was loaded.</summary>
    internal bool HasLeftFirstRoom
    {
        get
        {
            var last = lastCheckPoint.Exists() && lastCheckPoint.Name == "Spawn" ? lastCheckPoint.Parent : lastCheckPoint;
            return last.Exists() && !Level.IsFirstRoom(last.Name);
        }
    }

    internal static void ForgetVisit() => Profile.Current.BeginVisit();
}
