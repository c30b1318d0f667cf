namespace Velorn.Game.Gadgets;

/// <summary>A screen with the number of working generators.</summary>
public sealed class GeneratorStatusScreenController : Component
{
    /// <summary>A generator reports its explosion slightly before it counts as exploded.</summary>
    private const float Delay = 0.2f;

    private Routine? refreshing;

    public Label? titleLabel;
    public Label? counterLabel;
    public GeneratorController?[] allGenerators = [];

    /// <summary>For each generator, a lamp for every hit. A hit puts one out.</summary>
    public Sprite[][] hitLamps = [];

    /// <summary>The colour while at least one works, and the one when none does.</summary>
    public Colour onlineColor = Theme.Green;
    public Colour offlineColor = Theme.Vermilion;

    protected override void OnEnable() => RefreshNow();

    public void Refresh()
    {
        StopRoutine(refreshing);
        if (Object.ActiveInHierarchy)
            refreshing = StartRoutine(RefreshRoutine());
        else
            RefreshNow();
    }

    public void RefreshNow()
    {
        if (!counterLabel.Exists())
            return;
        var working = allGenerators.Count(one => one.Exists() && !one.isExploded);
        counterLabel.Text = $"{working} / {allGenerators.Length}";
        counterLabel.Colour = working > 0 ? onlineColor : offlineColor;
        titleLabel?.Colour = counterLabel.Colour;
        foreach (var (lamps, generator) in hitLamps.Zip(allGenerators))
        {
            for (var i = 0; i < lamps.Length; i++)
                lamps[i].Colour = generator.Exists() && !generator.broken && i < generator.hp ? onlineColor : offlineColor.WithAlpha(0.35f);
        }
    }

    private IEnumerator<Wait> RefreshRoutine()
    {
        yield return Wait.Seconds(Delay);
        RefreshNow();
    }
}
