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

    /// <summary>For each generator, what is shown in place of its lamps once it is out.</summary>
    public SceneObject[] outSigns = [];

    /// <summary>The colour while at least one works, and the one when none does: what is green is done.</summary>
    public Colour onlineColor = Theme.Amber;
    public Colour offlineColor = Theme.Green;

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
        foreach (var (lamps, sign, generator) in hitLamps.Zip(outSigns, allGenerators))
        {
            var isOut = !generator.Exists() || generator.broken;
            sign.SetActive(isOut);
            foreach (var (i, lamp) in lamps.Index())
            {
                lamp.Object.SetActive(!isOut);
                lamp.Colour = i < generator?.hp ? onlineColor : onlineColor.WithAlpha(0.15f);
            }
        }
    }

    private IEnumerator<Wait> RefreshRoutine()
    {
        yield return Wait.Seconds(Delay);
        RefreshNow();
    }
}
