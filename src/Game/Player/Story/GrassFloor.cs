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

    /// <summary>He has turned enough tiles for the log.</summary>
    public bool IsLogDue => carpet >= CarpetForLog || flipped >= AnyForLog;

    public void Flip(SceneObject tile)
    {
        if (tile.Get<ClipPlayer>() is not { } moves)
            return;
        moves.Play();
        tile.Get<BoxCollider>()?.Enabled = false;
        tile.Get<AudioSource>()?.Play();
        player.onGrassTurned.Fire();
        Note(tile);
        if (hasLog || !IsLogDue)
            return;
        hasLog = true;
        player.CallLater(nameof(Controls.LogAppearLevel5), 1);
    }

    /// <summary>Counts a tile that was turned.</summary>
    public void Note(SceneObject tile)
    {
        Count();
        if (tile.Name == "GrassTileWithCarpet")
            carpet++;
    }

    public void Count()
    {
        if (++flipped == All)
            AchievementsController.Instance.Unlock("grassHopper");
    }
}
