namespace Velorn.Engine.Rendering.Baking;

/// <summary>Knows which points of the table and which part of the light map are whose, and finds space for what comes later.</summary>
internal sealed class MapSpace(LightTable table)
{
    /// <summary>The width of the light map in points.</summary>
    public const int Width = 1024;

    private const int HighestMap = 8192;

    /// <summary>Space for the points of later objects. Enlarging the table would interrupt the game.</summary>
    private const int SparePoints = 80_000;

    /// <summary>What left its space to others.</summary>
    private readonly List<BakedSurface> abandoned = [];

    /// <summary>Where the next surface goes in the map, and how high the row is that it stands in.</summary>
    private int left, top, row;
    private int firstPoints, firstTop;

    public int Points { get; private set; }

    public int Height { get; private set; }

    /// <summary>Makes the surface of a thing, with points of its own.</summary>
    /// <param name="index">See <see cref="BakedSurface.Index"/>.</param>
    public BakedSurface Add(MeshRenderer renderer, int index)
    {
        var surface = new BakedSurface(renderer, index, LightLayout.Of(renderer.Mesh!), Points);
        Points += surface.Count;
        return surface;
    }

    /// <summary>Places all that a scene begins with in the light map, the highest first.</summary>
    public void Pack(List<BakedSurface> all)
    {
        table.Grow(Points + SparePoints);
        foreach (var surface in all.OrderByDescending(one => one.Layout.Height))
            Pack(surface);
        // Surfaces added later start a new row.
        (left, top, row) = (0, top + row, 0);
        (firstPoints, firstTop) = (Points, top);
        // Software drawing reads textures with such heights in a different way than others.
        Height = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(4, top));
    }

    private void Pack(BakedSurface surface)
    {
        if (left + surface.Layout.Width > Width)
            (left, top, row) = (0, top + row, 0);
        (surface.Left, surface.Top) = (left, top);
        left += surface.Layout.Width;
        row = Math.Max(row, surface.Layout.Height);
    }

    /// <summary>Whether so many are free, without a larger table.</summary>
    public bool HasFree(int points) => Points + points <= table.Length;

    /// <summary>The surface of something that came later; null when the map is full. Nobody may work on the table unless it <see cref="HasFree"/> points.</summary>
    public BakedSurface? Find(MeshRenderer renderer)
    {
        var layout = LightLayout.Of(renderer.Mesh!);
        var at = abandoned.FindIndex(one => one.Layout.Width == layout.Width && one.Layout.Height == layout.Height);
        if (at >= 0)
        {
            var old = abandoned[at];
            abandoned.RemoveAt(at);
            return new BakedSurface(renderer, -1, layout, old.First) { Left = old.Left, Top = old.Top };
        }
        if (top + row + layout.Height > HighestMap)
            return null;
        var surface = Add(renderer, -1);
        Pack(surface);
        while (top + row > Height)
            Height *= 2;
        if (Points > table.Length)
            table.Grow(Points + SparePoints);
        return surface;
    }

    public void Leave(BakedSurface surface) => abandoned.Add(surface);

    /// <summary>Takes back all that was given away since the scene began.</summary>
    /// <param name="isWorking">Somebody still works for the last try. Until he ends he writes to his points, so they go to nobody else.</param>
    public void Restart(bool isWorking)
    {
        (left, top, row) = (0, firstTop, 0);
        if (!isWorking)
            Points = firstPoints;
        abandoned.Clear();
    }
}
