namespace Velorn.Engine.Interface;

/// <summary>Places children in cells of one size.</summary>
public sealed class Grid : ChildLayout
{
    public float CellWidth { get; set; } = 100;

    public float CellHeight { get; set; } = 100;

    /// <summary>Cells in a row before the next row begins; 0 puts all in one row.</summary>
    public int Columns { get; set; } = 1;

    private protected override void Place(SceneObject[] children)
    {
        for (var i = 0; i < children.Length; i++)
        {
            var (row, column) = Columns > 0 ? (i / Columns, i % Columns) : (0, i);
            children[i].LocalPosition = new Vector3(column * CellWidth, -row * CellHeight, children[i].LocalPosition.Z);
        }
    }
}
