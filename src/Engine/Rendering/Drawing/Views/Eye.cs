namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The point of view for drawing a picture.</summary>
internal struct Eye
{
    public Matrix4x4 ToPicture;
    public Vector3 Place;
    public Vector3 Right, Up, Forward;
    public int Mask;

    /// <summary>Whether moving lights are drawn: not in pictures that are kept.</summary>
    public bool SeesLamps;

    /// <summary>Whether the sun shines there: not on what stands before a plain background.</summary>
    public bool SeesSky;

    /// <summary>Textures start at the top, OpenGL's pictures at the bottom, so textures are drawn upside down.</summary>
    public bool IsUpsideDown;

    /// <summary>For a <see cref="TriangleSketch"/>, in which fronts must stay fronts.</summary>
    public readonly Matrix4x4 ToSketch => IsUpsideDown ? ToPicture * Matrix4x4.CreateScale(1, -1, 1) : ToPicture;

    /// <param name="texture">What is drawn on in place of the screen.</param>
    public static Eye Of(Camera camera, RenderTexture? texture = null)
    {
        var turn = camera.Object.Rotation;
        var eye = new Eye
        {
            ToPicture = camera.View * (texture == null ? camera.Projection : camera.ProjectionOn(texture)),
            Place = camera.Object.Position,
            Right = Vector3.Transform(Vector3.UnitX, turn),
            Up = Vector3.Transform(Vector3.UnitY, turn),
            Forward = Vector3.Transform(Vector3.UnitZ, turn),
            Mask = camera.Mask,
            SeesLamps = true,
            SeesSky = camera.Clear != CameraClear.Colour,
            IsUpsideDown = texture != null,
        };
        if (eye.IsUpsideDown)
            eye.ToPicture *= Matrix4x4.CreateScale(1, -1, 1);
        return eye;
    }
}
