namespace Velorn.Game.Gadgets;

/// <summary>A generator that feeds other machines, and can explode.</summary>
public sealed class GeneratorController : Component
{
    /// <summary>Sent at once when it explodes; records without a target are skipped.</summary>
    public Messenger[] onExplodeElements = [];
}
