namespace Velorn.Engine.Interface;

/// <summary>Places the active children in rows and columns as large as what is in them.</summary>
public sealed class Table : Component
{
    public int Columns { get; set; } = 1;

    public Vector2 Padding { get; set; }

    public bool LayOutOnNextFrame { get; set; }

    public void LayOut() => LayOutOnNextFrame = false;

    protected internal override void OnEnable() => LayOut();

    protected internal override void OnFrame()
    {
        if (LayOutOnNextFrame)
            LayOut();
    }
}
