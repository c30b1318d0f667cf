/*
 * Draws cameras into textures instead of onto the screen. DrawTextures first serves the cameras
 * that have a target, then the queued wishes for single pictures. Both go through DrawOn, which
 * draws the scene into an intermediate picture and has FinishOn put that onto the texture. A wish
 * with a callback also gets colours and distances read back, which relies on what DrawOn has just
 * left behind.
 */
using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>Rendering to textures: cameras with a target, and single requested pictures.</summary>
public sealed unsafe partial class SceneRenderer
{
    private uint textureTarget;

    private void DrawTextures()
    {
        foreach (var camera in cameras)
        {
            if (camera.Target is { } target)
                DrawOn(target, camera, camera.Seen);
        }
        // A callback may request the next picture.
        for (var wishes = stage.PictureWishes.Count; wishes > 0; wishes--)
        {
            var (camera, texture, taken) = stage.PictureWishes.Dequeue();
            // A wish whose camera has gone is dropped, and its callback is not told.
            if (!camera.Exists())
                continue;
            var seen = new List<MeshRenderer>();
            stage.Gather(camera.View * camera.ProjectionOn(texture), camera.Object.Position, camera.Mask, 0, seen);
            var picture = DrawOn(texture, camera, seen);
            // Reading back makes the processor wait for the device, so it happens only when there
            // is a callback.
            if (taken != null)
                Listeners.Tell<Action<CameraPicture>>([taken], listener => listener(Read(texture, camera.ProjectionOn(texture), picture)));
        }
    }

    private Picture DrawOn(RenderTexture target, Camera camera, List<MeshRenderer> seen)
    {
        var own = PictureFor(target.Width, target.Height);
        own.Use();
        DrawCamera(camera, Eye.Of(camera, target), seen, own.Height);
        FinishOn(target, own);
        return own;
    }

    /// <summary>Puts a camera's picture onto the texture it draws on.</summary>
    private void FinishOn(RenderTexture target, Picture picture)
    {
        var gpu = context.Use(target);
        // One framebuffer serves all textures; only its attachment changes.
        if (textureTarget == 0)
            textureTarget = gl.GenFramebuffer();
        gl.Disable(EnableCap.DepthTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, textureTarget);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, gpu.Handle, 0);
        gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
        Use("full.vert", "finish.frag");
        Bind(Units.Source, picture.Texture);
        gl.BindVertexArray(emptyVertices);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        // The smaller versions come from the full-size level, so they are built after it is drawn.
        gpu.BuildMipmaps(target);
    }

    /// <summary>
    /// Must directly follow DrawOn for the same target: textureTarget still has that texture
    /// attached, and the picture still holds its depth.
    /// </summary>
    private CameraPicture Read(RenderTexture target, in Matrix4x4 projection, Picture picture)
    {
        var colours = new byte[target.Width * target.Height * 4];
        var distances = new float[target.Width * target.Height];
        // With a buffer bound here, ReadPixels would take the pointer as an offset into it.
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, textureTarget);
        fixed (byte* first = colours)
            gl.ReadPixels(0, 0, (uint)target.Width, (uint)target.Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        // Only colour is attached to textureTarget, so depth has to come from the picture.
        picture.Use();
        fixed (float* first = distances)
            gl.ReadPixels(0, 0, (uint)target.Width, (uint)target.Height, PixelFormat.DepthComponent, PixelType.Float, first);
        // Undoes the perspective division, giving distance along the view direction. With M33 = 2
        // and M43 = -3, depth 0 gives -3 / (-1 - 2) = 1, and depth 1 gives -3 / (1 - 2) = 3.
        for (var i = 0; i < distances.Length; i++)
            distances[i] = projection.M43 / (distances[i] * 2 - 1 - projection.M33);
        return new CameraPicture(new Texture(target.Width, target.Height, colours) { Wrap = TextureWrap.Clamp }, distances);
    }
}
