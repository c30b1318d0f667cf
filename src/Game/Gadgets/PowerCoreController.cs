namespace Velorn.Game.Gadgets;

/// <summary>A slot for a power core or a tablet.</summary>
public sealed class PowerCoreController : Component
{
    public BlocScript? m_activePowerCore;

    /// <summary>Neither gives its core away nor takes one.</summary>
    public bool isLocked;
}
