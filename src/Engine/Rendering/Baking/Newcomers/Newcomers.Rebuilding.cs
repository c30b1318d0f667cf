namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Things that are removed and built again in the same place, as for each new try. They take over the light of those before
/// them, and the light that those gave. Otherwise they would be lit like moving things until all is worked out again, and
/// differ from their neighbours for so long.
/// </summary>
internal sealed partial class Newcomers
{
    /// <summary>
    /// Only what came in so many sixtieths of a second is looked at. The light of the one before may still be on its way for some
    /// seconds.
    /// </summary>
    private const int New = 600;

    private readonly List<BakedSurface> leftSurfaces = [];
    private readonly List<BakedLamp> leftLamps = [];

    public void PassOn(Stage stage)
    {
        leftSurfaces.Clear();
        leftLamps.Clear();
        // What a scene began with is not built again, except with the whole scene.
        foreach (var surface in scene.LateSurfaces)
        {
            if (!surface.Renderer.Exists())
                leftSurfaces.Add(surface);
        }
        foreach (var lamp in scene.LateLamps)
        {
            if (lamp.IsGone)
                leftLamps.Add(lamp);
        }
        if (leftSurfaces.Count == 0 && leftLamps.Count == 0)
            return;
        foreach (var renderer in stage.Renderers)
        {
            if (renderer.Mesh == null || stage.RestsFor(renderer.MovedAt, New))
                continue;
            if (renderer.IsFixed && renderer.Mesh.IsMeasured && scene.Find(renderer) == null && scene.LateOf(renderer) == null)
                PassSurfaceTo(renderer);
            PassLampsTo(renderer);
        }
        foreach (var light in stage.Lights)
        {
            if (!stage.RestsFor(light.MovedAt, New))
                PassLampsTo(light);
        }
    }

    private void PassSurfaceTo(MeshRenderer next)
    {
        for (var i = 0; i < leftSurfaces.Count; i++)
        {
            var surface = leftSurfaces[i];
            if (!LightMaths.IsSamePlace(surface.Place, next.LastPlace) || !BakedThings.AreEqual(surface.Mesh, next.Mesh!))
                continue;
            leftSurfaces.RemoveAt(i);
            scene.PassOn(surface, next);
            return;
        }
    }

    /// <summary>A thing may glow in several parts.</summary>
    private void PassLampsTo(Component next)
    {
        for (var i = leftLamps.Count - 1; i >= 0; i--)
        {
            if (scene.TryPassOn(leftLamps[i], next))
                leftLamps.RemoveAt(i);
        }
    }
}
