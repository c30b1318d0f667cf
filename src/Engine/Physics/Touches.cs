namespace Velorn.Engine.Physics;

/// <summary>
/// Tracks which colliders touch, and reports the beginning and end to both sides. Only changed things are
/// checked, so things at rest cost nothing. Disabled and destroyed colliders are forgotten without a
/// report, and start anew when they are enabled.
/// </summary>
internal sealed class Touches(PhysicsWorld physics)
{
    /// <summary>Solid things keep a small distance and still count as touching.</summary>
    private const float Closeness = 0.015f;

    /// <summary>A contact ends at a larger distance than it begins, to avoid repeated reports by trembling bodies.</summary>
    private const float Hold = 0.03f;

    private enum Change { TriggerEnter, TriggerStay, TriggerExit, ContactEnter, ContactExit }

    private readonly record struct News(Change Change, Collider A, Collider B, Vector3 Point, Vector3 Normal);

    private readonly List<ColliderPair> triggers = [];
    private readonly Stack<ColliderPair> spare = new();
    private readonly List<Collider> near = [];
    private readonly List<Obstacle> pieces = [];
    private readonly List<News> news = [];
    private long step;

    /// <summary>Checks everything that has changed, then calls the components.</summary>
    public void Update(List<Collider> changed)
    {
        step++;
        foreach (var touch in triggers)
            Note(touch, Change.TriggerStay);
        foreach (var collider in changed)
        {
            if (collider.IsTracked)
                Look(collider);
        }
        foreach (var collider in changed)
        {
            for (var i = collider.Touches.Count - 1; i >= 0; i--)
            {
                if (collider.Touches[i].Seen != step)
                    End(collider.Touches[i]);
            }
        }
        Tell();
    }

    /// <summary>Lets go of the things that were last compared.</summary>
    public void Forget()
    {
        near.Clear();
        pieces.Clear();
    }

    public void Forget(Collider collider)
    {
        for (var i = collider.Touches.Count - 1; i >= 0; i--)
            Drop(collider.Touches[i]);
    }

    private void Look(Collider collider)
    {
        near.Clear();
        physics.CollectNear(collider.Extent.Grown(Hold), near);
        foreach (var other in near)
        {
            if (other == collider || (other.Owner != null && other.Owner == collider.Owner)
                || !(collider.IsMover || other.IsMover)
                || !physics.Meet(collider.Object.Layer, other.Object.Layer))
                continue;
            var isTrigger = collider.IsTrigger || other.IsTrigger;
            if (!isTrigger && !CanReport(collider, other) && !CanReport(other, collider))
                continue;
            var touch = Find(collider, other);
            if (touch?.Seen == step)
                continue;
            var reach = isTrigger ? 0 : touch == null ? Closeness : Hold;
            var gap = GapBetween(collider, other);
            if (gap.Distance >= reach)
                continue;
            if (touch != null && touch.IsTrigger != isTrigger)
            {
                End(touch);
                touch = null;
            }
            var isNew = touch == null;
            touch ??= Begin(collider, other, isTrigger);
            touch.Seen = step;
            touch.Point = gap.Point;
            touch.Normal = touch.A == collider ? gap.Normal : -gap.Normal;
            if (isNew)
                Note(touch, isTrigger ? Change.TriggerEnter : Change.ContactEnter);
        }
    }

    /// <summary>Contacts are reported for simulated bodies, and for a character that touches a moving thing.</summary>
    private static bool CanReport(Collider one, Collider other) =>
        one.Owner is { IsKinematic: false } || (one is CharacterCapsule && other.IsMover);

    private static ColliderPair? Find(Collider a, Collider b)
    {
        if (b.Touches.Count < a.Touches.Count)
            (a, b) = (b, a);
        foreach (var touch in a.Touches)
        {
            if (touch.Other(a) == b)
                return touch;
        }
        return null;
    }

    private Gap GapBetween(Collider a, Collider b)
    {
        // One side is taken as a single shape, the other piece by piece. Triggers are volumes, meshes too.
        if (b.IsTrigger || a is MeshCollider { IsTrigger: false })
        {
            var turned = GapFrom(b, a);
            return turned with { Normal = -turned.Normal };
        }
        return GapFrom(a, b);
    }

    private Gap GapFrom(Collider whole, Collider parts)
    {
        var shape = whole.Bulk;
        pieces.Clear();
        if (parts.IsTrigger)
            pieces.Add(new Obstacle { Collider = parts, Bounds = parts.Extent, Box = parts.Bulk });
        else
            parts.Collect(whole.Extent.Grown(Hold), pieces);
        var nearest = new Gap(float.MaxValue, Vector3.UnitY, default);
        foreach (var piece in pieces)
        {
            var gap = PhysicsWorld.GapBetween(shape, piece);
            if (gap.Distance < nearest.Distance)
                nearest = gap;
        }
        return nearest;
    }

    private ColliderPair Begin(Collider a, Collider b, bool isTrigger)
    {
        if (!spare.TryPop(out var touch))
            touch = new ColliderPair();
        (touch.A, touch.B, touch.IsTrigger) = (a, b, isTrigger);
        a.Touches.Add(touch);
        b.Touches.Add(touch);
        if (isTrigger)
            triggers.Add(touch);
        return touch;
    }

    private void Note(ColliderPair touch, Change change) =>
        news.Add(new News(change, touch.A, touch.B, touch.Point, touch.Normal));

    private void End(ColliderPair touch)
    {
        Note(touch, touch.IsTrigger ? Change.TriggerExit : Change.ContactExit);
        Drop(touch);
    }

    private void Drop(ColliderPair touch)
    {
        touch.A.Touches.Remove(touch);
        touch.B.Touches.Remove(touch);
        if (touch.IsTrigger)
            triggers.Remove(touch);
        touch.A = touch.B = null!;
        spare.Push(touch);
    }

    private void Tell()
    {
        // After a teleport, ends are reported before beginnings.
        Tell(isEnd: true);
        Tell(isEnd: false);
        news.Clear();
    }

    private void Tell(bool isEnd)
    {
        // A hook may destroy or disable the target of a later report.
        for (var i = 0; i < news.Count; i++)
        {
            var (change, a, b, point, normal) = news[i];
            if ((change is Change.TriggerExit or Change.ContactExit) != isEnd)
                continue;
            if (change == Change.TriggerStay && Find(a, b) is not { IsTrigger: true })
                continue;
            if (a.IsTracked && b.IsTracked)
                TellSide(change, a, b, point, normal);
            if (a.IsTracked && b.IsTracked)
                TellSide(change, b, a, point, -normal);
        }
    }

    private static void TellSide(Change change, Collider own, Collider other, Vector3 point, Vector3 normal)
    {
        var body = own.Owner?.Object;
        var news = (change, new Contact(own, other, point, normal));
        own.Object.Tell(news, Call);
        if (body != null && body != own.Object)
            body.Tell(news, Call);
    }

    private static void Call(Component component, (Change Change, Contact Contact) news)
    {
        switch (news.Change)
        {
            case Change.TriggerEnter: component.OnTriggerEnter(news.Contact.Other); break;
            case Change.TriggerStay: component.OnTriggerStay(news.Contact.Other); break;
            case Change.TriggerExit: component.OnTriggerExit(news.Contact.Other); break;
            case Change.ContactEnter: component.OnContactEnter(news.Contact); break;
            default: component.OnContactExit(news.Contact); break;
        }
    }
}
