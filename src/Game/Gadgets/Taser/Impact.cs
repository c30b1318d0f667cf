namespace Velorn.Game.Gadgets;

/// <summary>Where a taser shot struck: sparks for a moment, and a burn that stays for a minute on what was hit.</summary>
public sealed class Impact : Component
{
    private const float EffectsTime = 2.2f;

    /// <summary>The glow on the surface, which goes out with the effects.</summary>
    public SceneObject? impactTexture;

    /// <summary>The burn that stays.</summary>
    public SceneObject? smallImpact;
    public SceneObject? particles;
    public SceneObject[] effects = [];
    public LensFlare? globalFlare;
    public float lifeTime = 60;

    /// <summary>Uses the mark again.</summary>
    [NotCopied] internal GunController? taser;

    /// <summary>Takes the marks off a thing that goes away.</summary>
    public static void RemoveFrom(SceneObject thing)
    {
        for (var i = thing.Children.Count - 1; i >= 0; i--)
        {
            if (thing.Children[i].Get<Impact>() is { } mark)
                mark.Delete();
            else
                RemoveFrom(thing.Children[i]);
        }
    }

    protected override void OnEnable() => particles?.SetActive(Controls.particlesEnabled);

    public void SetColor(Colour newColor)
    {
        if (globalFlare != null)
            globalFlare.Colour = newColor;
    }

    /// <summary>Goes in its time.</summary>
    public void AskForDestroy()
    {
        CancelAllCalls();
        CallLater(nameof(Delete), lifeTime);
        CallLater(nameof(DeleteEffects), EffectsTime);
        foreach (var effect in effects)
            effect.SetActive(true);
        impactTexture?.SetActive(Object.Parent?.Tag != "Interrupteur");
    }

    public void ShowLastingImpact(bool state) => smallImpact?.SetActive(state);

    public void Delete()
    {
        CancelAllCalls();
        if (taser.Exists())
            taser.TakeBack(this);
        else
            Object.Destroy();
    }

    public void DeleteEffects()
    {
        foreach (var effect in effects)
            effect.SetActive(false);
        impactTexture?.SetActive(false);
    }
}
