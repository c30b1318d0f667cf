namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Things that are removed and built again in the same place, as for each new try. They take over the light of those before
/// them, and the light that those gave. Otherwise they would be lit like moving things until all is worked out again, and
/// differ from their neighbours for so long.
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>Only what came in so many frames is looked at.</summary>
    private const int NewFrames = 60;

    private readonly List<BakedSurface> leftSurfaces = [];
    private readonly List<BakedLamp> leftLamps = [];

    private void PassOn(Stage stage)
    {
        leftSurfaces.Clear();
        leftLamps.Clear();
        foreach (var surface in surfaces)
        {
            if (!surface.Renderer.Exists())
                leftSurfaces.Add(surface);
        }
        foreach (var lamp in lamps)
        {
            if (lamp.IsGone)
                leftLamps.Add(lamp);
        }
        if (leftSurfaces.Count == 0 && leftLamps.Count == 0)
            return;
        foreach (var renderer in stage.Renderers)
        {
            if (renderer.Mesh == null || stage.RestsFor(renderer.MovedAt, NewFrames))
                continue;
            if (renderer.IsFixed && renderer.Mesh.IsMeasured && Find(renderer) == null)
                PassSurfaceTo(renderer);
            PassLampsTo(renderer);
        }
        foreach (var light in stage.Lights)
        {
            if (!stage.RestsFor(light.MovedAt, NewFrames))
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
            var known = late.Remove(surface.Renderer) ? late : byRenderer;
            byRenderer.Remove(surface.Renderer);
            foreach (var thing in obstacles.Things)
            {
                if (thing.Renderer == surface.Renderer)
                    thing.Follow(next);
            }
            (surface.Renderer, surface.Mesh) = (next, next.Mesh!);
            known[next] = surface;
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
