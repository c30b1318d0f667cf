namespace Velorn.Engine.Rendering.Baking;

/// <summary>The lamps in the map and their positions. A lift's lamp is stored for each stop.</summary>
internal sealed partial class LightBake
{
    private const int MostPlaces = 4;

    /// <summary>The key is the light, or the renderer and its glowing part.</summary>
    private readonly Dictionary<(Component Owner, int Part), List<BakedLamp>> remembered = [];

    /// <summary>
    /// How much of a lamp's light is in the map, 0 to 1. The rest is drawn like a moving light.
    /// </summary>
    public float PresenceOf(Light light)
    {
        if (!remembered.TryGetValue((light, 0), out var places))
            return 0;
        var sum = 0f;
        foreach (var place in places)
            sum += place.Presence;
        return MathF.Min(sum, 1);
    }

    /// <summary>Adds glowing objects that were moved away, as lamps that move with them.</summary>
    public void AddLooseGlows(List<LooseLamp> to)
    {
        for (var i = 0; i < lamps.Count; i++)
        {
            if (lamps[i] is not GlowingSurface { Presence: < 1 } glow || !remembered.TryGetValue(glow.Owner, out var places) || places[^1] != glow)
                continue;
            var loose = 1f;
            foreach (var place in places)
                loose -= place.Presence;
            if (loose > 0 && glow.AsLamp(loose) is { } lamp)
                to.Add(lamp);
        }
    }

    private BakedLamp Remember(BakedLamp lamp)
    {
        if (!remembered.TryGetValue(lamp.Owner, out var places))
            remembered[lamp.Owner] = places = [];
        if (places.Count >= MostPlaces && places.Find(one => lamps.IndexOf(one) >= beginning.Lamps) is { } oldest)
        {
            places.Remove(oldest);
            Forget(oldest);
        }
        places.Add(lamp);
        return lamp;
    }

    private bool IsRemembered(Component owner, int part = 0)
    {
        if (!remembered.TryGetValue((owner, part), out var places))
            return false;
        foreach (var place in places)
        {
            if (place.IsAsBaked)
                return true;
        }
        return false;
    }

    private void RememberLamps()
    {
        remembered.Clear();
        foreach (var lamp in lamps)
            Remember(lamp);
    }

    /// <summary>Removes lamps that were added after the start and no longer exist.</summary>
    private void ForgetLamps()
    {
        for (var i = lamps.Count - 1; i >= beginning.Lamps; i--)
        {
            if (!lamps[i].IsGone)
                continue;
            remembered.Remove(lamps[i].Owner);
            Forget(lamps[i]);
        }
    }

    private void Forget(BakedLamp lamp)
    {
        lamps.Remove(lamp);
        foreach (var share in lamp.Reaches)
        {
            share.Surface.Lamps = [.. share.Surface.Lamps.Where(one => one != share)];
            Renew(share.Surface);
        }
    }
}
