namespace Velorn.Game.Gadgets;

/// <summary>Keeps the taser in shape and in its corner of the picture, however wide the view is.</summary>
public sealed class TaserFOVAdjuster : Component
{
    private static TaserFOVAdjuster? instance;
    private static bool needsRefresh = true;

    /// <summary>At the widest view and at the narrowest.</summary>
    public float scaleXMin = 0.54149f, scaleXMax = 1.23f;
    public float posXMin = -0.212f, posXMax = 0.2f;

    public static TaserFOVAdjuster? Instance => instance.Exists() ? instance : null;

    public static void Refresh()
    {
        needsRefresh = true;
        Instance?.RefreshNow();
    }

    protected override void OnCreate() => instance = this;

    protected override void OnStart() => Refresh();

    protected override void OnEnable()
    {
        if (needsRefresh)
            RefreshNow();
    }

    public void RefreshNow()
    {
        needsRefresh = false;
        var wide = Math.Clamp((VelornSave.GetFloat("FOV", 70, true) - 60) / 50, 0, 1);
        Object.LocalScale = new Vector3(float.Lerp(scaleXMax, scaleXMin, wide), 1, 1);
        Object.LocalPosition = new Vector3(float.Lerp(posXMax, posXMin, wide), 0, 0);
        Controls.RefreshScopeZoomValuesBasedOnFOV();
    }
}
