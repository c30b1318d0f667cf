namespace Velorn.Scenes.Level1;

/// <summary>A ledge to climb with the help of cubes.</summary>
internal static class Ledge
{
    public static void Build(SceneObject room, float width, float height, float from, float to)
    {
        const float Slab = 0.16f, Recess = 0.07f;
        // Touching the slab, the mass would shade the foot of the wall behind it in spots.
        const float Mass = Slab + 0.002f;
        var half = width / 2;
        room.Barrier("Ledge", new(-half, 0, from), new(half, height, to));
        room.Detail("Ledge mass", Shapes.Box(width, height - Mass, to - from - Recess), Palette.Teal, new(0, (height - Mass) / 2, (from + Recess + to) / 2));
        room.Detail("Ledge slab", Shapes.Box(width, Slab, to - from), Palette.PaleFloor, new(0, height - Slab / 2, (from + to) / 2));
        Walkways.Edge(room, new(0, height, from), width);
        // A skirting at the foot of the ledge, which is set back.
        Wall.Skirt(room, new(-half, from + Recess), new(half, from + Recess));
    }
}
