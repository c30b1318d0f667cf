namespace Velorn.Game.Player;

/// <summary>His taser, see <see cref="GunController"/>.</summary>
public sealed partial class Controls
{
    public GunController? gunController;

    /// <summary>With a full clip in his hand if the journey gave it to him.</summary>
    private void BeginTaser()
    {
        belongings.HasTaser = belongings.IsTaserOut = false;
        if (Journey.Loadout.HasFlag(Loadout.Taser))
            gunController?.TakeOut();
        else
            gunController?.Vanish();
        if (!IsLaunchingNewGame)
            RestoreAmmoFromSave();
        if (Journey.Level.BeginsStory)
            gunController?.RefreshTaserColorSet();
    }
}
