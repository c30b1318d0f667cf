/*
 * Compares RayScene with a plain search through all triangles, using random rays from a fixed seed
 * so that each run is the same. The test builds a scene, in one case from an earlier scene with
 * triangles removed and added, and sets Trace and IsBlocked against the nearest result of
 * Distance.
 */
using Velorn.Engine.Rendering.Baking;

namespace Velorn.Engine.Tests.Rendering;

public sealed class RaySceneTests
{
    /// <param name="comeLater">So many were not there at the beginning, when others were that are gone now.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(150)]
    public void Finds_the_same_triangle_as_trying_them_all(int comeLater)
    {
        var random = new Random(7);
        Vector3 Point(float spread) => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * spread;
        var corners = new List<Vector3>();
        for (var i = 0; i < 400; i++)
        {
            var at = Point(10);
            corners.AddRange([at, at + Point(2), at + Point(2)]);
        }
        var first = (400 - comeLater) * 3;
        var scene = new RayScene([.. corners[..first]]);
        var gone = new bool[400];
        if (comeLater > 0)
        {
            // With 150 to come later, 250 are there first, and every fourth of them goes: 63 in
            // all.
            for (var i = 0; i < first / 3; i += 4)
                gone[i] = true;
            scene = new RayScene([.. corners[first..]], scene, gone[..(first / 3)]);
        }
        var hits = 0;
        for (var i = 0; i < 500; i++)
        {
            var from = Point(10);
            var way = Vector3.Normalize(Point(2) - Vector3.One);
            var nearest = float.MaxValue;
            for (var k = 0; k < corners.Count; k += 3)
                nearest = gone[k / 3] ? nearest : MathF.Min(nearest, Distance(corners[k], corners[k + 1], corners[k + 2], from, way));
            var found = scene.Trace(from, way, 100, out var hit);
            Assert.Equal(nearest < 100, found);
            Assert.Equal(found, scene.IsBlocked(from, way, 100));
            if (!found)
                continue;
            hits++;
            Assert.Equal(nearest, hit.Distance, 1e-3f);
            // Triangles are numbered through the whole list, old ones first and removed ones still
            // counted. B and C weigh the edges from a.
            Vector3 a = corners[hit.Triangle * 3], b = corners[hit.Triangle * 3 + 1], c = corners[hit.Triangle * 3 + 2];
            Assert.True(Vector3.Distance(from + way * hit.Distance, a + (b - a) * hit.B + (c - a) * hit.C) < 1e-2f);
            Assert.Equal(Vector3.Dot(Vector3.Cross(b - a, c - a), way) > 0, hit.IsBack);
        }
        // At least one ray must miss, so that both outcomes are tried.
        Assert.InRange(hits, 100, 499);
    }

    /// <summary>
    /// Cuts the ray with the triangle's plane, then tests the point against each edge. Both faces
    /// count, and MaxValue stands for a miss.
    /// </summary>
    private static float Distance(Vector3 a, Vector3 b, Vector3 c, Vector3 from, Vector3 way)
    {
        var normal = Vector3.Cross(b - a, c - a);
        var distance = Vector3.Dot(a - from, normal) / Vector3.Dot(way, normal);
        var at = from + way * distance;
        bool Inside(Vector3 p, Vector3 q) => Vector3.Dot(Vector3.Cross(q - p, at - p), normal) >= 0;
        return distance > 1e-4f && Inside(a, b) && Inside(b, c) && Inside(c, a) ? distance : float.MaxValue;
    }
}
