namespace Velorn.Game.Player;

/// <summary>The marks that shots leave. They are pooled, so that shooting allocates nothing.</summary>
public sealed partial class GunController
{
    /// <summary>Copied for each mark. Inactive itself.</summary>
    public Impact? impact;

    private readonly Stack<Impact> spareImpacts = new();

    private void LeaveImpact(in CastHit hit)
    {
        if (impact == null)
            return;
        var mark = TakeImpact();
        mark.Object.SetParent(null);
        mark.Object.SetPose(hit.Point, Angles.FromTo(Vector3.UnitY, hit.Normal));
        mark.Object.LocalScale = Vector3.One;
        mark.Object.SetParent(hit.Object);
        mark.SetColor(desiredImpactColor);
        mark.Object.SetActive(true);
        mark.AskForDestroy();
        var isLasting = ShouldCreateImpact(hit);
        // Glass cracks, and takes no soot.
        var isGlass = hit.Object.Get<MeshRenderer>()?.Material?.Shading == Shading.Glass;
        mark.ShowLastingImpact(isLasting && !isGlass);
        mark.cracks?.SetActive(isLasting && isGlass);
    }

    private Impact TakeImpact()
    {
        while (spareImpacts.TryPop(out var spare))
        {
            if (spare.Exists())
                return spare;
        }
        var made = impact!.Object.Copy().Get<Impact>()!;
        made.taser = this;
        return made;
    }

    /// <summary>Called when a mark has expired.</summary>
    internal void TakeBack(Impact mark)
    {
        mark.Object.SetActive(false);
        mark.Object.SetParent(Object);
        spareImpacts.Push(mark);
    }

    /// <summary>Usable and moving things keep no scorch mark.</summary>
    public bool ShouldCreateImpact(in CastHit hit)
    {
        var target = hit.Object;
        return target.Tag is not ("Interrupteur" or "Scie") && target.Parent?.Tag != "Scie" && target.Layer != GameLayers.TransparentFX;
    }
}
