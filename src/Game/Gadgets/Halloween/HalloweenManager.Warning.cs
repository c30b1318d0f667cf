namespace Velorn.Game.Gadgets;

/// <summary>What the player can know of the round: the wave, the score to beat, and the pumpkins behind him.</summary>
public sealed partial class HalloweenManager
{
    /// <summary>Metres from which a pumpkin outside the view is shown.</summary>
    private const float Warned = 10;

    private const float FarSize = 0.8f, NearSize = 2, HelpSize = 1.3f;

    /// <summary>Health below which one looks for water, and seconds for which what has hurt him stands to be read first.</summary>
    private const float Hurt = 50, AfterScore = 1.4f;

    private bool hasToldOfWater;

    /// <summary>The best score before this round, or 0.</summary>
    public long best;

    /// <summary>The player has died.</summary>
    private bool isOver;

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player)
            return;
        NoteRunning(player);
        var behind = new List<InGameUIManager.Pointer>();
        foreach (var pumpkin in allPks)
        {
            var near = 1 - Vector3.Distance(pumpkin.Object.Position, player.Object.Position) / Warned;
            if (near > 0)
                behind.Add(new(pumpkin.Object.Position, Theme.Vermilion.WithAlpha(0.5f + near / 2), float.Lerp(FarSize, NearSize, near)));
        }
        // The nearest ones first, as there are only a few arrows.
        behind.Sort((one, other) => other.Size.CompareTo(one.Size));
        InGameUIManager.Instance.PointTo([.. FindHelp(player), .. behind]);
    }

    /// <summary>The next clip for an empty taser, and water for who is hurt.</summary>
    private IEnumerable<InGameUIManager.Pointer> FindHelp(Controls player)
    {
        float Metres(Component one) => Vector3.Distance(one.Object.Position, player.Object.Position);
        if (player.gunController is { } taser && taser.CurrentClipIsEmpty() && World.All<Ammo>().Where(one => one.currentState).MinBy(Metres) is { } clip)
            yield return new(clip.Object.Position, Theme.Cyan, HelpSize);
        if (player.health.Points >= Hurt || World.All<HealArea>().Where(one => one.canHeal).MinBy(Metres) is not { } water)
            yield break;
        if (!hasToldOfWater)
            CallLater(nameof(TellOfWater), AfterScore);
        hasToldOfWater = true;
        yield return new(water.Object.Position, Theme.Green, HelpSize);
    }

    internal void TellOfWater()
    {
        if (!isOver)
            InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.GreenBasin, InGameUIManager.NotificationColor.Green, 0, 4);
    }

    private void ShowRound()
    {
        var wave = waveCount > 0 ? Utils.GetLoc("EventWave", waveCount) : "";
        InGameUIManager.Instance.roundDetailLabel.Text = best > 0 ? $"{wave}  [FFD9A0]/Star\\ {best}" : wave;
    }
}
