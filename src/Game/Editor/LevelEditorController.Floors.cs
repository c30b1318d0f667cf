namespace Velorn.Game.Editor;

/// <summary>Building on one floor at a time. Higher floors are hidden, as a roof would hide its room.</summary>
public sealed partial class LevelEditorController
{
    private const float LevelHeight = 4;

    /// <summary>Things that start within this distance below the next floor still belong to this one.</summary>
    private const float RoofDepth = 0.5f;

    public int activeGridIndex;
    public float activeGridHeight;

    public void SwitchToUpperGridHeight() => SetGrid(activeGridIndex + 1);

    public void SwitchToLowerGridHeight() => SetGrid(activeGridIndex - 1);

    private void SetGrid(int index)
    {
        activeGridIndex = index;
        RefreshActiveGridHeightBasedOnIndex();
    }

    public void RefreshActiveGridHeightBasedOnIndex()
    {
        activeGridHeight = LevelHeight * activeGridIndex;
        invisibleWall.Position = invisibleWall.Position with { Y = activeGridHeight - PlaneBelowGrid };
        // Hidden when building below ground, as it would be in the way.
        board.SetActive(activeGridIndex >= 0);
        page.ShowLevel(activeGridIndex);
        OpenRoof();
        if (currentCamType == CameraType.TOP_VIEW && present.Values.Any(placed => !placed.IsShown))
            page.Guide.RoofOpened();
    }

    /// <summary>Shows all floors while walking through the level.</summary>
    private void OpenRoof()
    {
        var isTop = currentCamType == CameraType.TOP_VIEW;
        var roof = activeGridHeight + LevelHeight - RoofDepth;
        foreach (var placed in present.Values)
            placed.IsShown = !isTop || placed.Object.Position.Y < roof;
        if (ObjectViewer.viewedObject is { IsShown: false })
            ObjectViewer.viewedObject = null;
        if (isTop && !IsBusy)
            RefreshConnectionDisplay();
    }
}
