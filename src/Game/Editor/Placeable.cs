namespace Velorn.Game.Editor;

/// <summary>What things are to each other when one of them is to be put where another one stands.</summary>
[Flags]
public enum Family
{
    Nothing = 0,
    Ground = 1,
    Wall = 2,
    Window = 4,
    Door = 8,
    Cube = 16,
    Plate = 32,
    Switch = 64,
    Laser = 128,
    Mine = 256,
    All = 511,
}

/// <summary>
/// Something that the level editor can place, declared once: palette, placing rules, panel, connections and level file
/// all read this. For a new kind write one of these in a file of its own and add it to the editor's list.
/// <para>
/// It is built upright, around its middle, as it stands when it is first offered: what can be turned lies along z.
/// </para>
/// </summary>
/// <param name="Name">Level files know it by this name. It may never change.</param>
/// <param name="Size">The room it takes up.</param>
/// <param name="Build">Adds its parts to an object.</param>
public sealed record Placeable(string Name, Family Family, BuildToolsController.ObjectCategory Category, Vector3 Size, Action<SceneObject> Build)
{
    /// <summary>The side of a ground tile. One lies around the middle of the level.</summary>
    public const float Tile = 4;

    private const float DrawnToEdge = 0.7f;

    /// <summary>What people read: its text's key.</summary>
    public string TitleKey => "Editor_Thing_" + Name;

    /// <summary>What it may reach into.</summary>
    public Family Tolerates { get; init; }

    /// <summary>Nothing else may stand in this room while one edits; a little less than its size, so that corners close.</summary>
    public Vector3 Room { get; init; } = Size;

    /// <summary>It stands on a multiple of this.</summary>
    public Vector3 Cell { get; init; } = new(0.5f, 4, 0.5f);

    /// <summary>From the grid's point to its middle, along x and z. A quarter turn changes the two.</summary>
    public Vector2 Offset { get; init; }

    /// <summary>The height of its middle over that of the grid.</summary>
    public float Height { get; init; }

    /// <summary>How files write its direction when it stands as it was built.</summary>
    public Vector3 Angles { get; init; }

    /// <summary>Its own axis that points up, around which it is turned; none for what looks alike from all sides.</summary>
    public Vector3 TurnAxis { get; init; }

    /// <summary>One is placed wherever the pressed button goes.</summary>
    public bool IsPainted { get; init; }

    /// <summary>Where its z axis points it comes out of the surface under the pointer: so far from that to its middle.</summary>
    public float? Stands { get; init; }

    /// <summary>Around its own y axis, once its z axis points out of the surface.</summary>
    public float SurfaceTurn { get; init; }

    /// <summary>What it does; none for walls and the like.</summary>
    public PlaceableDevice? Device { get; init; }

    public bool CanTurn => TurnAxis != Vector3.Zero;

    /// <summary>Its direction after some quarter turns.</summary>
    public Quaternion Turned(int quarters) =>
        Maths(Angles) * Quaternion.CreateFromAxisAngle(CanTurn ? TurnAxis : Vector3.UnitY, CanTurn ? quarters * MathF.PI / 2 : 0);

    /// <summary>Its direction on a surface that faces that way.</summary>
    public Quaternion On(Vector3 normal) => Engine.Maths.Angles.Look(normal) * Maths(new(0, SurfaceTurn, 0));

    /// <summary>Its middle, seen from the point of the grid.</summary>
    public Vector3 PlaceAfter(int quarters) =>
        quarters % 2 == 0 ? new(Offset.X, Height, Offset.Y) : new(Offset.Y, Height, Offset.X);

    /// <summary>The point of the grid that brings its middle nearest to a place.</summary>
    public Vector3 Snap(Vector3 place, int quarters)
    {
        var offset = PlaceAfter(quarters) with { Y = 0 };
        var at = Nearest(place - offset);
        // What stands between tiles is drawn to their edges: whoever aims a little beside one means it.
        return CanTurn ? new(ToEdge(at.X), at.Y, ToEdge(at.Z)) : at;
    }

    /// <summary>The nearest point of its own grid.</summary>
    public Vector3 Nearest(Vector3 place)
    {
        var cells = place / Cell + new Vector3(0.5f);
        return new Vector3(MathF.Floor(cells.X), MathF.Floor(cells.Y), MathF.Floor(cells.Z)) * Cell;
    }

    private static float ToEdge(float at)
    {
        var edge = MathF.Round((at - Tile / 2) / Tile) * Tile + Tile / 2;
        return MathF.Abs(at - edge) < DrawnToEdge ? edge : at;
    }

    /// <summary>Makes one. Its parts find it where it will stay.</summary>
    public Placed Make(SceneObject parent, string name, Vector3 position, Quaternion rotation, Vector3 scale, bool isPreview = false) =>
        parent.World.Build(() =>
        {
            var made = new SceneObject(name, parent) { LocalScale = scale };
            made.SetPose(position, rotation);
            var body = new SceneObject("Body", made) { LocalRotation = Quaternion.Conjugate(Maths(Stands == null ? Angles : new(0, SurfaceTurn, 0))) };
            Build(body);
            return made.Add<Placed>(placed => placed.Prepare(this, body, isPreview));
        });

    private static Quaternion Maths(Vector3 angles) => Engine.Maths.Angles.FromEuler(angles);
}
