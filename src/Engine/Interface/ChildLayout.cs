namespace Velorn.Engine.Interface;

/// <summary>Places the active children, from the top left on. It does so when enabled, and when told.</summary>
public abstract class ChildLayout : Component
{
    /// <summary>Has the layout done in the next frame: set it after adding or removing several children.</summary>
    public bool LayOutOnNextFrame { get; set; }

    public void LayOut()
    {
        LayOutOnNextFrame = false;
        Place(Object.Children.Where(child => child.Active).ToArray());
        Object.GetInParents<ScrollView>()?.Fit();
    }

    protected internal override void OnEnable() => LayOut();

    protected internal override void OnFrame()
    {
        if (LayOutOnNextFrame)
            LayOut();
    }

    private protected abstract void Place(SceneObject[] children);
}
