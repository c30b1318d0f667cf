namespace Velorn.Game.Gadgets;

/// <summary>A slot for a power core or a tablet.</summary>
public sealed class PowerCoreController : Component
{
    public bool isTabletSlot;

    /// <summary>Nothing can be put in or taken out.</summary>
    public bool isLocked;

    /// <summary>Where the thing sits.</summary>
    public SceneObject? m_powerCoreHolder;

    public float delayBeforeReinsert = 1;

    /// <summary>What sits in it.</summary>
    public BlocScript? m_activePowerCore;

    /// <summary>Something was put in, or taken out (null).</summary>
    public void OnInsert(BlocScript? inserted, bool fromSave) => m_activePowerCore = inserted;
}
