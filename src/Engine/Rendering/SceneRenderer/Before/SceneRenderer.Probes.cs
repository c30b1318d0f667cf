using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>Reflection probes: a few cube maps, captured one side a frame.</summary>
public sealed unsafe partial class SceneRenderer
{
    private const float LeastSmoothness = 0.45f;

    private sealed class ProbeView
    {
        public uint Texture;
        public int SidesDone;

        /// <summary>All sides were captured once. During an update, the old ones are used.</summary>
        public bool IsReady;
        public int Version = -1;
        public Vector3 Place;
    }

    // To the right and up on the picture, and ahead, for each side of a cube as the device has them.
    private static readonly (Vector3 Right, Vector3 Up, Vector3 Ahead)[] sides =
    [
        (-Vector3.UnitZ, -Vector3.UnitY, Vector3.UnitX), (Vector3.UnitZ, -Vector3.UnitY, -Vector3.UnitX),
        (Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (Vector3.UnitX, -Vector3.UnitZ, -Vector3.UnitY),
        (Vector3.UnitX, -Vector3.UnitY, Vector3.UnitZ), (-Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitZ),
    ];

    private readonly Dictionary<ReflectionProbe, ProbeView> probeViews = [];
    private readonly List<MeshRenderer> seenByProbe = [];
    private Picture? probePicture;
    private uint probeTarget, probeSource;
    private int probeScene = -1;
    private int probeSide;

    private static bool Mirrors(Material material) =>
        material.HasReflections && material.Shading is Shading.Lit or Shading.Glass or Shading.Water
        && (material.Smoothness >= LeastSmoothness || material.Metal > 0.5f);

    /// <summary>The probe whose box holds the thing: the most important one, then the smallest.</summary>
    private ReflectionProbe? ProbeFor(MeshRenderer renderer)
    {
        if (stage.Quality.ReflectionSide <= 0)
            return null;
        if (rehearsedProbe != null)
            return rehearsedProbe;
        var centre = renderer.LastBounds.Centre;
        ReflectionProbe? best = null;
        foreach (var probe in stage.Probes)
        {
            if (!probe.Bounds.Contains(centre) || !IsReady(probe))
                continue;
            if (best == null || probe.Importance > best.Importance
                || probe.Importance == best.Importance && Room(probe) < Room(best))
                best = probe;
        }
        return best;

        static float Room(ReflectionProbe probe) => probe.Size.X * probe.Size.Y * probe.Size.Z;
    }

    private bool IsReady(ReflectionProbe probe) => probeViews.TryGetValue(probe, out var view) && view.IsReady;

    private ReflectionProbe? AnyReadyProbe()
    {
        foreach (var probe in stage.Probes)
        {
            if (IsReady(probe))
                return probe;
        }
        return null;
    }

    private void UseProbe(ShaderProgram shader, ReflectionProbe probe)
    {
        var view = probeViews[probe];
        Bind(Units.Surroundings, view.Texture, TextureTarget.TextureCubeMap);
        var bounds = probe.Bounds;
        shader.Set("probePlace", view.Place - eye.Place);
        shader.Set("probeLow", bounds.Min - eye.Place);
        shader.Set("probeHigh", bounds.Max - eye.Place);
        shader.Set("probeStrength", probe.Intensity);
        shader.Set("probeBlur", MathF.Log2(probeSide) - 1);
    }

    private void UpdateProbes()
    {
        Times.Begin("probes");
        if (probeScene != stage.SceneCount || probeSide != stage.Quality.ReflectionSide)
        {
            (probeScene, probeSide) = (stage.SceneCount, stage.Quality.ReflectionSide);
            ForgetProbes();
        }
        if (player == null || !stage.HasLooked || probeSide <= 0)
            return;
        var at = player.Object.Position;
        ReflectionProbe? wanted = null;
        foreach (var probe in stage.Probes)
        {
            if (!probeViews.TryGetValue(probe, out var view))
                probeViews[probe] = view = new ProbeView { Texture = gl.GenTexture() };
            // With repeated requests, as under a flickering lamp, the current update is finished first.
            if (view.Version != probe.Wanted && view.SidesDone % sides.Length == 0)
                (view.Version, view.SidesDone, view.Place) = (probe.Wanted, 0, probe.Object.Position);
            if (view.SidesDone < sides.Length && (wanted == null
                || Vector3.DistanceSquared(at, probe.Object.Position) < Vector3.DistanceSquared(at, wanted.Object.Position)))
                wanted = probe;
        }
        if (wanted == null)
            return;
        // A new probe in the player's room is captured at once, everything else one side a frame.
        do
            DrawSide(probeViews[wanted]);
        while (!probeViews[wanted].IsReady && wanted.Bounds.Contains(at));
    }

    private void ForgetProbes()
    {
        foreach (var view in probeViews.Values)
            gl.DeleteTexture(view.Texture);
        probeViews.Clear();
        // Things were sorted by what they mirror.
        sortedRound = -1;
    }

    private void DrawSide(ProbeView view)
    {
        if (view is { SidesDone: 0, IsReady: false })
            MakeCube(view.Texture);
        var (right, up, ahead) = sides[view.SidesDone];
        var turn = new Matrix4x4(
            right.X, up.X, ahead.X, 0,
            right.Y, up.Y, ahead.Y, 0,
            right.Z, up.Z, ahead.Z, 0,
            0, 0, 0, 1);
        eye = new Eye
        {
            ToPicture = Matrix4x4.CreateTranslation(-view.Place) * turn * Camera.Project(1, 1, 0.05f, 100),
            Place = view.Place,
            Right = right,
            Up = up,
            Forward = ahead,
            SeesSky = true,
            Mask = Layers.All,
            // The sides of a cube are seen from outside, mirrored.
            IsUpsideDown = Vector3.Dot(Vector3.Cross(right, up), ahead) < 0,
        };
        // A lamp is only a few pixels of a coarse picture, and would be a white block in a mirror: these are the mean of four each.
        var drawnSide = software != null && probeSide > SoftwareDrawing.CoarseReflections ? probeSide : probeSide * 2;
        if (probePicture?.Width != drawnSide)
        {
            probePicture?.Dispose();
            probePicture = new Picture(gl, drawnSide, drawnSide);
        }
        probePicture.Use();
        ClearAll(Colour.Black);
        seenByProbe.Clear();
        stage.Gather(eye.ToPicture, eye.Place, Layers.All, 0.02f, seenByProbe);
        seenByProbe.RemoveAll(static one => !one.IsFixed);
        DrawView(WithoutHidden(seenByProbe), withSky: true, drawnSide);
        CopyTo(view);
        view.IsReady |= ++view.SidesDone == sides.Length;
    }

    /// <summary>
    /// Copies the captured side and its smaller versions for rough surfaces. The device could create those itself,
    /// but only for all sides at once, which is noticeable.
    /// </summary>
    private void CopyTo(ProbeView view)
    {
        if (probeTarget == 0)
            (probeTarget, probeSource) = (gl.GenFramebuffer(), gl.GenFramebuffer());
        Attach(FramebufferTarget.Framebuffer, probeTarget, level: 0);
        probePicture!.ScaleTo(probeTarget, probeSide, probeSide);
        for (var (level, side) = (1, probeSide / 2); side > 0; level++, side /= 2)
        {
            Attach(FramebufferTarget.ReadFramebuffer, probeSource, level - 1);
            Attach(FramebufferTarget.DrawFramebuffer, probeTarget, level);
            gl.BlitFramebuffer(0, 0, side * 2, side * 2, 0, 0, side, side, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        }

        void Attach(FramebufferTarget use, uint target, int level)
        {
            gl.BindFramebuffer(use, target);
            gl.FramebufferTexture2D(use, FramebufferAttachment.ColorAttachment0,
                TextureTarget.TextureCubeMapPositiveX + view.SidesDone, view.Texture, level);
        }
    }

    private void MakeCube(uint texture)
    {
        gl.BindTexture(TextureTarget.TextureCubeMap, texture);
        for (var side = 0; side < sides.Length; side++)
        {
            for (var (level, size) = (0, (uint)probeSide); size > 0; level++, size /= 2)
            {
                gl.TexImage2D(TextureTarget.TextureCubeMapPositiveX + side, level, InternalFormat.Rgba8, size, size, 0,
                    PixelFormat.Rgba, PixelType.UnsignedByte, null);
            }
        }
        gl.SmoothAndClamp(TextureTarget.TextureCubeMap, software == null ? GLEnum.LinearMipmapLinear : SoftwareDrawing.Smaller);
    }
}
