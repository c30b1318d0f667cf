namespace Velorn.Engine.Interface;

/// <summary>Arranges the active children from the top left, when enabled and on request.</summary>
public abstract class ChildLayout : Component
{
    /// <summary>Set this after adding or removing several children.</summary>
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
