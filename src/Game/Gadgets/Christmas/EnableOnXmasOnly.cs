namespace Velorn.Game.Gadgets;

/// <summary>There while it is Christmas.</summary>
public sealed class EnableOnXmasOnly : Component
{
    protected override void OnEnable() => RefreshXmasState();

    protected override void OnStart() => RefreshXmasState();

    public void RefreshXmasState() => Object.SetActive(MenuController.ShouldDisplayXMASEvent());
}
