/*
 * Checks the ready-made shapes by their geometry alone. All supplies each mesh with its expected
 * size, and one test adds up its triangles to show that it is closed, faces outwards and fills a
 * plausible volume. Another checks that equal boxes are shared.
 */
namespace Velorn.Engine.Tests.Rendering;

public sealed class ShapeTests
{
    public static TheoryData<string, Mesh, Vector3> All => new()
    {
        { "box", Shapes.Box(1, 2, 3), new Vector3(1, 2, 3) },
        { "bevelled box", Shapes.BevelledBox(1, 2, 3), new Vector3(1, 2, 3) },
        { "cylinder", Shapes.Cylinder(0.5f, 2), new Vector3(1, 2, 1) },
        { "stairs", Shapes.Stairs(1, 2, 3, 4), new Vector3(1, 2, 3) },
        { "ramp", Shapes.Ramp(1, 2, 3), new Vector3(1, 2, 3) },
        { "sphere", Shapes.Sphere(0.5f), new Vector3(1, 1, 1) },
    };

    [Theory, MemberData(nameof(All))]
    public void Is_closed_faces_outwards_and_has_its_size(string name, Mesh mesh, Vector3 size)
    {
        Assert.True(Vector3.Distance(mesh.Bounds.Size, size) < 0.02f, $"{name} is {mesh.Bounds.Size}");
        var area = Vector3.Zero;
        var volume = 0f;
        foreach (var part in mesh.Parts)
        {
            for (var i = 0; i < part.Length; i += 3)
            {
                MeshVertex a = mesh.Vertices[part[i]], b = mesh.Vertices[part[i + 1]], c = mesh.Vertices[part[i + 2]];
                var face = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
                area += face;
                // A sixth of this product is the signed volume between the triangle and the
                // origin; over a closed shape the sum is what it encloses.
                volume += Vector3.Dot(a.Position, face) / 6;
                if (face.Length() > 1e-6f)
                    Assert.True(Vector3.Dot(face, a.Normal + b.Normal + c.Normal) > 0, $"{name}: triangle {i / 3} faces inwards");
            }
        }
        // The faces of a closed shape cancel out, and wound outwards they hold a positive volume.
        Assert.True(area.Length() < 1e-3f, $"{name} has a hole: {area}");
        // A ramp fills half of its bounds and a sphere about 0.52, so 0.45 admits both, while a
        // box reaches 1.
        Assert.InRange(volume, size.X * size.Y * size.Z * 0.45f, size.X * size.Y * size.Z * 1.001f);
    }

    /// <summary>
    /// Asks for the same instance from both overloads, not just equal contents.
    /// </summary>
    [Fact]
    public void The_same_measures_give_the_same_mesh() =>
        Assert.Same(Shapes.Box(1, 2, 3), Shapes.Box(new Vector3(1, 2, 3)));
}
