namespace Velorn.Scenes.Level4;

/// <summary>
/// A round room with twelve walls. The first one is in the north, the others follow clockwise; the entrance is
/// in the seventh.
/// </summary>
internal sealed record Rotunda(SceneObject Room, float Radius)
{
    public const int North = 0, South = 6, Sides = 12;

    /// <summary>The entrance is at the room's origin.</summary>
    public Vector3 Middle => new(0, 0, Radius);

    /// <summary>The width of a wall's inner face.</summary>
    public float SideWidth => 2 * Radius * MathF.Tan(MathF.PI / Sides);

    public static float YawOf(int side) => side * 360f / Sides;

    /// <param name="holes">For each side: the hole's lower edge, width and height.</param>
    public void BuildWalls(float bottom, float top, Func<int, Material> material, Func<int, (float Sill, float Width, float Height)[]> holes)
    {
        const float T = Wall.Thickness;
        var line = Radius + T / 2;
        var corner = line / MathF.Cos(MathF.PI / Sides);
        for (var side = 0; side < Sides; side++)
        {
            Vector2 Corner(float turn)
            {
                var (sin, cos) = MathF.SinCos((YawOf(side) + turn) * Angles.ToRadians);
                return new(sin * corner, Radius + cos * corner);
            }
            var openings = holes(side).Select(hole => new Opening(line * MathF.Tan(MathF.PI / Sides), hole.Sill - bottom, hole.Width, hole.Height));
            Wall.Build(Room, "Side wall", Corner(-15), Corner(15), bottom, top, material(side), T, [.. openings]);
        }
    }

    /// <summary>An object at the foot of a wall, with its z axis towards the middle.</summary>
    public SceneObject At(int side, string name, float height = 0)
    {
        var yaw = YawOf(side);
        return Room.Group(name, Middle + Vector3.Transform(new(0, height, Radius), Angles.FromEuler(0, yaw, 0)), yaw + 180);
    }
}
