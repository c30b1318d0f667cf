namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Things that are removed and built again in the same place, as for each new try. They take over the light of those before
/// them, and the light that those gave. Otherwise they would be lit like moving things until all is worked out again, and
/// differ from their neighbours for so long.
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>
    /// Only what came in so many sixtieths of a second is looked at. The light of the one before may still be on its way for some
    /// seconds.
    /// </summary>
    private const int New = 600;

    private readonly List<BakedSurface> leftSurfaces = [];
    private readonly List<BakedLamp> leftLamps = [];

    private void PassOn(Stage stage)
    {
        leftSurfaces.Clear();
        leftLamps.Clear();
        // What a scene began with is not built again, except with the whole scene.
        for (var i = beginning.Surfaces; i < surfaces.Count; i++)
        {
            if (!surfaces[i].Renderer.Exists())
                leftSurfaces.Add(surfaces[i]);
        }
        for (var i = beginning.Lamps; i < lamps.Count; i++)
        {
            if (lamps[i].IsGone)
                leftLamps.Add(lamps[i]);
        }
        if (leftSurfaces.Count == 0 && leftLamps.Count == 0)
            return;
        foreach (var renderer in stage.Renderers)
        {
            if (renderer.Mesh == null || stage.RestsFor(renderer.MovedAt, New))
                continue;
            if (renderer.IsFixed && renderer.Mesh.IsMeasured && Find(renderer) == null && !late.ContainsKey(renderer))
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
            late.Remove(surface.Renderer);
            foreach (var thing in obstacles.Things)
            {
                if (thing.Renderer == surface.Renderer)
                    thing.Follow(next);
            }
            (surface.Renderer, surface.Mesh) = (next, next.Mesh!);
            late[next] = surface;
            return;
        }
    }

    /// <summary>A thing may glow in several parts.</summary>
    private void PassLampsTo(Component next)
    {
        for (var i = leftLamps.Count - 1; i >= 0; i--)
        {
            var (lamp, owner) = (leftLamps[i], leftLamps[i].Owner);
            if (remembered.ContainsKey((next, owner.Item2)) || !lamp.TryFollow(next))
                continue;
            leftLamps.RemoveAt(i);
            remembered.Remove(owner);
            remembered[lamp.Owner] = [lamp];
        }
    }
}
