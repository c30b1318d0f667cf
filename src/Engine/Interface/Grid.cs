namespace Velorn.Engine.Interface;

/// <summary>Places the active children in cells of one size, from the top left on. It does so when enabled, and when told.</summary>
public sealed class Grid : Component
{
    public float CellWidth { get; set; } = 100;

    public float CellHeight { get; set; } = 100;

    /// <summary>Cells in a row before the next row begins; 0 puts all in one row.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>Has the layout done in the next frame: set it after adding or removing several children.</summary>
    public bool LayOutOnNextFrame { get; set; }

    public void LayOut()
    {
        LayOutOnNextFrame = false;
        var place = 0;
        foreach (var child in Object.Children)
        {
            if (!child.Active)
                continue;
            var (row, column) = Columns > 0 ? (place / Columns, place % Columns) : (0, place);
            child.LocalPosition = new Vector3(column * CellWidth, -row * CellHeight, child.LocalPosition.Z);
            place++;
        }
        Object.GetInParents<ScrollView>()?.Fit();
    }

    protected internal override void OnEnable() => LayOut();

    protected internal override void OnFrame()
    {
        if (LayOutOnNextFrame)
            LayOut();
    }
}
