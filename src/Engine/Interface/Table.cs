/*
 * Fills rows from left to right and stacks them downwards from the table's origin. Place measures
 * the children first, because column widths depend on all rows, and then moves them.
 */
namespace Velorn.Engine.Interface;

/// <summary>Arranges children in rows and columns that fit their content.</summary>
public sealed class Table : ChildLayout
{
    public int Columns { get; set; } = 1;

    /// <summary>The distance between neighbours.</summary>
    public Vector2 Padding { get; set; }

    private protected override void Place(SceneObject[] children)
    {
        var extents = Array.ConvertAll(children, child => Extents.Of(child, Object));
        // Zero or less would break the remainder below and keep the row loop from advancing.
        var columns = Math.Max(1, Columns);
        var widths = new float[columns];
        // With 2 columns, children 0, 2 and 4 share the first width.
        for (var i = 0; i < children.Length; i++)
            widths[i % columns] = MathF.Max(widths[i % columns], extents[i].Width);
        var y = 0f;
        for (var row = 0; row < children.Length; row += columns)
        {
            var x = 0f;
            var height = 0f;
            for (var i = row; i < Math.Min(row + columns, children.Length); i++)
            {
                // Shifts by the measured extent, so the child's edges meet the cell's corner
                // wherever its pivot lies.
                var place = children[i].LocalPosition;
                children[i].LocalPosition = place with
                {
                    X = place.X + x - extents[i].X,
                    Y = place.Y + y - extents[i].Bottom,
                };
                x += widths[i - row] + Padding.X;
                height = MathF.Max(height, extents[i].Height);
            }
            y -= height + Padding.Y;
        }
    }
}
