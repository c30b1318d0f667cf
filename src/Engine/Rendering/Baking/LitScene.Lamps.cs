namespace Velorn.Engine.Rendering.Baking;

/// <summary>The lamps in the map and their places. A lift's lamp is stored for each stop.</summary>
internal sealed partial class LitScene
{
    private const int MostPlaces = 4;

    /// <summary>The key is the light, or the renderer and its glowing part.</summary>
    private readonly Dictionary<(Component Owner, int Part), List<BakedLamp>> lampsOf = [];

    /// <summary>
    /// How much of a lamp's light is in the map, 0 to 1. The rest is drawn like a moving light.
    /// </summary>
    public float PresenceOf(Light light)
    {
        if (!lampsOf.TryGetValue((light, 0), out var places))
            return 0;
        var sum = 0f;
        foreach (var place in places)
            sum += place.Presence;
        return MathF.Min(sum, 1);
    }

    /// <summary>Adds glowing objects that were moved away, as lamps that move with them.</summary>
    public void AddLooseGlows(List<LooseLamp> to)
    {
        for (var i = 0; i < Lamps.Count; i++)
        {
            if (Lamps[i] is not GlowingSurface { Presence: < 1 } glow || !lampsOf.TryGetValue(glow.Owner, out var places) || places[^1] != glow)
                continue;
            var loose = 1f;
            foreach (var place in places)
                loose -= place.Presence;
            if (loose > 0 && glow.AsLamp(loose) is { } lamp)
                to.Add(lamp);
        }
    }

    /// <summary>Notes whose lamp it is, before it is among the <see cref="Lamps"/> itself.</summary>
    public void Remember(BakedLamp lamp)
    {
        if (!lampsOf.TryGetValue(lamp.Owner, out var places))
            lampsOf[lamp.Owner] = places = [];
        if (places.Count >= MostPlaces && places.Find(one => one.IsLate && Lamps.Contains(one)) is { } oldest)
        {
            places.Remove(oldest);
            Forget(oldest);
        }
        places.Add(lamp);
    }

    /// <summary>Whether the light of an owner is known for the place where it is now.</summary>
    public bool IsRemembered(Component owner, int part = 0)
    {
        if (!lampsOf.TryGetValue((owner, part), out var places))
            return false;
        foreach (var place in places)
        {
            if (place.IsAsBaked)
                return true;
        }
        return false;
    }

    /// <summary>Gives a lamp to something that was built again in its place, if it is equal and has none.</summary>
    public bool TryPassOn(BakedLamp lamp, Component next)
    {
        var owner = lamp.Owner;
        if (lampsOf.ContainsKey((next, owner.Item2)) || !lamp.TryContinueWith(next))
            return false;
        lampsOf.Remove(owner);
        lampsOf[lamp.Owner] = [lamp];
        return true;
    }

    private void RememberLamps()
    {
        lampsOf.Clear();
        foreach (var lamp in Lamps)
            Remember(lamp);
    }

    /// <summary>Removes lamps that were added after the start and no longer exist.</summary>
    public void ForgetLamps()
    {
        for (var i = Lamps.Count - 1; i >= 0 && Lamps[i].IsLate; i--)
        {
            if (!Lamps[i].IsGone)
                continue;
            lampsOf.Remove(Lamps[i].Owner);
            Forget(Lamps[i]);
        }
    }

    private void Forget(BakedLamp lamp)
    {
        Lamps.Remove(lamp);
        foreach (var share in lamp.Reaches.ToArray())
        {
            share.Surface.Exchange([(share, null)]);
            Renew(share.Surface);
        }
    }
}
