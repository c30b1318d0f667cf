namespace Velorn.Game.Player;

/// <summary>The last chapter's floor of tiles, which turn to grass under the player. Enough of them bring the log.</summary>
internal sealed class GrassFloor(Controls player)
{
    /// <summary>Tiles for the achievement.</summary>
    private const int All = 78;

    /// <summary>Tiles with carpet until the log appears.</summary>
    private const int CarpetForLog = 8;

    /// <summary>Tiles of any kind until it appears to whoever keeps beside the carpet.</summary>
    private const int AnyForLog = 18;

    private int flipped, carpet;
    private bool hasLog;

    public void Flip(SceneObject tile)
    {
        if (tile.Get<ClipPlayer>() is not { } moves)
            return;
        moves.Play();
        tile.Get<BoxCollider>()?.Enabled = false;
        tile.Get<AudioSource>()?.Play();
        player.onGrassTurned.Fire();
        Count();
        if (tile.Name == "GrassTileWithCarpet")
            carpet++;
        if (hasLog || carpet < CarpetForLog && flipped < AnyForLog)
            return;
        hasLog = true;
        player.CallLater(nameof(Controls.LogAppearLevel5), 1);
    }

    public void Count()
    {
        if (++flipped == All)
            AchievementsController.Instance.Unlock("grassHopper");
    }
}
