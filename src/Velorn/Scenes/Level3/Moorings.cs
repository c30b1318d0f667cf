/*
 * Places a boat beside the harbour edge, ties both its ends to bollards and hands it to
 * Recordings. Build works in the room's coordinates but furnishes the boat in the boat's own,
 * where Z runs lengthwise and the hull's bottom is at height 0. Hull makes the mesh from the same
 * size constants that place the ropes.
 */
namespace Velorn.Scenes.Level3;

/// <summary>A moored boat that seems to float on the clouds.</summary>
internal static class Moorings
{
    private const float Long = 4.6f, Wide = 1.7f, Deep = 0.75f;

    /// <param name="edge">The harbour's western edge.</param>
    public static void Build(SceneObject room, Vector3 edge)
    {
        var boat = room.Group("Boat", edge + new Vector3(-5.2f, -4.2f, 0), 8);
        boat.Solid("Hull", Hull(), [Natural.Wood], default);
        foreach (var z in (ReadOnlySpan<float>)[-0.9f, 0.9f])
            boat.Block("Thwart", new(-Wide / 2 + 0.12f, 0.42f, z - 0.14f), new(Wide / 2 - 0.12f, 0.48f, z + 0.14f), Natural.Wood, 0.01f);
        // The ropes that hold it.
        foreach (var end in (ReadOnlySpan<int>)[-1, 1])
        {
            var tied = edge + new Vector3(0.2f, 0.3f, end * 1.7f);
            room.Fine("Bollard", Shapes.Cylinder(0.1f, 0.5f, 14), [Palette.Casing], tied with { Y = edge.Y + 0.25f });
            // Rope ends must share the room's coordinates with the bollards; subtracting only the
            // position works as long as the room is neither turned nor scaled.
            var to = boat.ToWorld(new Vector3(0, Deep, end * (Long / 2 - 0.1f))) - room.Position;
            // The middle point lies 0.5 below halfway, so the rope sags.
            room.Fine("Rope", Forms.Tube(0.025f, tied, (tied + to) / 2 - new Vector3(0, 0.5f, 0), to), [Natural.Velvet]);
        }
        Recordings.Build(boat, 8, new(0, 0.95f, 0));
    }

    /// <summary>Pointed at both ends.</summary>
    private static Mesh Hull()
    {
        const int Pieces = 8;
        var build = new MeshBuilder();
        for (var i = 0; i < Pieces; i++)
        {
            var (from, to) = (Rib(i), Rib(i + 1));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 At((float Z, float Half) rib, float part, float high) => new(side * rib.Half * part, high, rib.Z);
                // Half the width shrinks from 1 at the rim to 0.6 at the floor's edge and 0 on the
                // centre line, where both sides meet.
                Vector3 a = At(from, 1, Deep), b = At(to, 1, Deep), c = At(to, 0.6f, 0), d = At(from, 0.6f, 0), e = At(to, 0, 0), f = At(from, 0, 0);
                // The planks are visible from both sides.
                Both(a, b, c, d);
                Both(d, c, e, f);
            }
        }
        return build.Build("Hull");

        static (float Z, float Half) Rib(int i)
        {
            var along = 2f * i / Pieces - 1;
            // The floor of 0.02 keeps the tips about 0.12 wide to each side instead of collapsing
            // to a point; amidships, at i = 4, it is the full 0.85.
            return (along * Long / 2, Wide / 2 * MathF.Sqrt(MathF.Max(0.02f, 1 - along * along)));
        }

        void Both(Vector3 a, Vector3 b, Vector3 c, Vector3 d) => build.Polygon(a, b, c, d).Polygon(d, c, b, a);
    }
}
