using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Simple shadows below things that move: a dark spot on the ground, softer with increasing height. Fixed things have their
/// shadows in the light map.
/// </summary>
public sealed partial class SceneRenderer
{
    private const float LargestShadow = 5f;
    private const float SmallestShadow = 0.08f;
    private const float ShadowDistance = 30f;

    /// <summary>Under an open sky, what is taller throws its long shadow in the sun, and has no dark spot below itself.</summary>
    private const float TallestInSun = 0.8f;

    private void DrawGroundShadows(List<MeshRenderer> seen)
    {
        ShaderProgram? shader = null;
        foreach (var renderer in seen)
        {
            // Most things are too large or too small, which is soon found out.
            var size = renderer.LastBounds.Size;
            if (MathF.Max(size.X, size.Z) is < SmallestShadow or > LargestShadow || sun != null && size.Y > TallestInSun
                || !renderer.IsRunning || !renderer.HasGroundShadow || lightMap.Stands(renderer)
                || lightMap.ShadowOf(renderer) is not { Strength: > 0 } shadow || Vector3.DistanceSquared(shadow.Place, eye.Place) > ShadowDistance * ShadowDistance)
                continue;
            if (shader == null)
            {
                shader = Use("ribbon.vert", "ribbon.frag", "SHADE");
                SetEye(shader);
                Blend(Shading.Decal);
            }
            AddShadow(renderer, shadow);
        }
        ribbons.Draw();
    }

    private void AddShadow(MeshRenderer renderer, in GroundShadow shadow)
    {
        // As long and wide as the thing itself, turned with it.
        var place = renderer.LastPlace;
        Vector3 side = new(place.M11, place.M12, place.M13), top = new(place.M21, place.M22, place.M23);
        // Use the axis that is horizontal now.
        var right = Flat(MathF.Abs(side.Y) > 0.7f * side.Length() ? top : side);
        var half = renderer.Mesh!.Bounds.Extents;
        var ahead = new Vector3(-right.Z, 0, right.X);
        float wide = 0, deep = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            var way = axis switch
            {
                0 => new Vector3(place.M11, place.M12, place.M13),
                1 => new Vector3(place.M21, place.M22, place.M23),
                _ => new Vector3(place.M31, place.M32, place.M33),
            } * half[axis];
            wide += MathF.Abs(Vector3.Dot(way, right));
            deep += MathF.Abs(Vector3.Dot(way, ahead));
        }
        var soft = 0.12f + MathF.Min(wide, deep) * 0.35f + shadow.Height * 0.5f;
        var along = Vector3.Normalize(right - shadow.Normal * Vector3.Dot(right, shadow.Normal));
        var across = Vector3.Cross(along, shadow.Normal);
        var centre = shadow.Place + shadow.Normal * 0.012f;
        // The colour carries how much of the piece is full shadow, each way, and how dark it is.
        var shape = new Vector4(wide / (wide + soft), deep / (deep + soft), 0, shadow.Strength * 0.62f);
        AddPicture(centre, along * (wide + soft), across * (deep + soft), shape);
    }

    private static Vector3 Flat(Vector3 way)
    {
        way.Y = 0;
        return way.LengthSquared() < 1e-8f ? Vector3.UnitX : Vector3.Normalize(way);
    }
}
