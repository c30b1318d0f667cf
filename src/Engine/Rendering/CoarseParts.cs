namespace Velorn.Engine.Rendering;

/// <summary>What is drawn of a mesh from afar: fewer triangles between the same corners, so that its light stays as it is.</summary>
/// <param name="Parts">As many as the mesh has.</param>
/// <param name="Error">How far they are off the mesh's own triangles at most, in metres.</param>
internal sealed record CoarseParts(int[][] Parts, float Error)
{
    /// <summary>Half a pixel of a picture with 720 lines, as a part of the distance.</summary>
    public const float Unseen = 0.001f;

    /// <summary>
    /// How much the difference may be, as a part of the distance. A whole pixel where the picture is enlarged: bevels as narrow as
    /// that would be enlarged to dashes.
    /// </summary>
    public static float LeewayOn(Display display) => display.RenderScale < 1 ? MathF.Max(Unseen, 1.15f / display.Height) : Unseen;

    /// <summary>Whether they look like the whole shape.</summary>
    /// <param name="distance">Squared, from the eye to the nearest part of the shape.</param>
    /// <param name="leeway">See <see cref="LeewayOn"/>.</param>
    public bool Suffice(float distance, float leeway, in Matrix4x4 place) => AreWithin(distance * leeway * leeway, place);

    /// <summary>Whether they are off the whole shape by less than that, squared.</summary>
    public bool AreWithin(float leeway, in Matrix4x4 place)
    {
        var scale = MathF.Max(new Vector3(place.M11, place.M12, place.M13).LengthSquared(),
            MathF.Max(new Vector3(place.M21, place.M22, place.M23).LengthSquared(), new Vector3(place.M31, place.M32, place.M33).LengthSquared()));
        return leeway > Error * Error * scale;
    }
}
