namespace Velorn.Game.Gadgets;

/// <summary>Only active during Christmas.</summary>
public sealed class EnableOnXmasOnly : Component
{
    protected override void OnEnable() => RefreshXmasState();

    protected override void OnStart() => RefreshXmasState();

    public void RefreshXmasState() => Object.SetActive(Seasons.IsChristmas);
}
