namespace Velorn.Game.Gadgets;

/// <summary>
/// A slot for a power core or a tablet. What it holds feeds whatever the slot is wired to, and may be taken out again. A
/// core that is to sit in it from the start is recorded in the scene.
/// </summary>
public sealed partial class PowerCoreController : Component
{
    /// <summary>Set up already.</summary>
    private bool firstStart = true;

    /// <summary>Nothing has been put in or taken out yet.</summary>
    private bool m_isFirstInsert = true;

    private bool m_isFirstManualInsertEver = true;

    /// <summary>Nothing can be put in or taken out.</summary>
    public bool isLocked;

    /// <summary>Where the thing sits.</summary>
    public SceneObject? m_powerCoreHolder;

    /// <summary>What sits in it.</summary>
    public BlocScript? m_activePowerCore;

    /// <summary>Seconds before a thing just taken out is drawn to a slot again.</summary>
    public float delayBeforeReinsert = 0.25f;

    /// <summary>Off: what sits in it from the start only looks so, and taking it out is the first thing that happens.</summary>
    public bool m_activateOnFirstInsert = true;

    /// <summary>Told to work both when something is put in and when it is taken out.</summary>
    public SceneObject[] objectsToActivate = [];
    public SceneObject[] objectsToEnableOnly = [];
    public SceneObject[] objectsToDestroy = [];

    public EventList m_onInsert = new();
    public EventList m_onRemove = new();
    public EventList m_onFirstInsert = new();

    /// <summary>What is missing of the two lists above is replaced by the other.</summary>
    public bool m_mirrorEvents;

    /// <summary>There while something is in the slot or in the player's hands; otherwise the look passes through.</summary>
    public Collider[] interactionColliders = [];

    protected override void OnEnable()
    {
        if (firstStart)
        {
            firstStart = false;
            if (!m_activePowerCore.Exists())
                SetDefaultMats();
            RefreshInsertion(false);
            if (isTabletSlot)
                SetUpKey();
        }
        CheckInteractionColliders();
    }

    /// <summary>What it holds goes where the slot goes.</summary>
    protected override void OnLateFrame()
    {
        if (m_activePowerCore is { } core && core.Exists() && core.m_currentlyInsertedPowerCore == this && m_powerCoreHolder.Exists()
            && core.Object.Position != m_powerCoreHolder.Position)
            core.Object.SetPose(m_powerCoreHolder.Position, m_powerCoreHolder.Rotation);
    }

    /// <summary>Something was put in, or taken out (null).</summary>
    /// <param name="_fromSave">Only the look changes.</param>
    public void OnInsert(BlocScript? newlyInserted, bool _fromSave)
    {
        if (!m_activateOnFirstInsert && m_isFirstInsert)
        {
            m_activePowerCore = newlyInserted;
            if (newlyInserted != null)
                ShowInserted(newlyInserted);
        }
        else if (newlyInserted == null)
        {
            Remove(_fromSave);
        }
        else if (newlyInserted != m_activePowerCore || m_isFirstInsert)
        {
            Insert(newlyInserted, _fromSave);
        }
        m_isFirstInsert = false;
        CheckInteractionColliders();
    }

    /// <summary>Puts in what the scene recorded.</summary>
    public void RefreshInsertion(bool _fromSave)
    {
        if (m_activePowerCore is { Object.ActiveInHierarchy: true } core
            && (m_isFirstInsert || core.m_targetPowerCore == this || core.m_currentlyInsertedPowerCore == this))
        {
            core.ForceInsert(this, _fromSave);
            core.ChangeIconString();
        }
        CheckInteractionColliders();
    }

    public void RefreshInsertion() => RefreshInsertion(false);

    public void RefreshInsertionDelayed() => CallLater(nameof(RefreshInsertion), 0.2f);

    public void OnObjectPickedUp(BlocScript _pickedUpObject) => CheckInteractionColliders();

    public void OnObjectDropped(BlocScript _droppedObject) => CheckInteractionColliders();

    public void CheckInteractionColliders()
    {
        if (Controls.Instance is { } player)
            SetInteractionColliders(m_activePowerCore.Exists() || player.currentActiveBloc.Exists());
    }

    public void SetInteractionColliders(bool _newState)
    {
        foreach (var one in interactionColliders)
        {
            if (one.Exists())
                one.Object.SetActive(_newState);
        }
    }

    public string GetCurrentlyInsertedPowerCoreID() => m_activePowerCore?.Get<UniqueId>()?.uniqueId ?? "";

    private void Insert(BlocScript core, bool fromSave)
    {
        m_activePowerCore = core;
        if (fromSave)
        {
            ShowInserted(core);
            return;
        }
        m_audioSource?.PlayOnce(m_insertSound);
        SwitchObjects();
        core.Get<PowerCoreBlocController>()?.IsInserted();
        PlayParticles();
        Fire(m_onInsert, m_onRemove);
        CheckFirstInsert();
        wires?.TurnOn();
        SetOnMaterials();
        if (isTabletSlot && core.Get<TabletController>() is { } tablet)
            TakeKey(core, tablet);
    }

    private void Remove(bool fromSave)
    {
        var core = m_activePowerCore;
        m_activePowerCore = null;
        if (fromSave)
        {
            SetDefaultMats();
            return;
        }
        if (core.Exists())
        {
            core.Get<PowerCoreBlocController>()?.IsRemoved();
            m_audioSource?.PlayOnce(m_removeSound);
            if (isTabletSlot)
                GiveTabletBack(core.Get<TabletController>());
        }
        ActivateObjects();
        SetDefaultMats();
        Fire(m_onRemove, m_onInsert);
        if (m_onRemove.IsEmpty && m_mirrorEvents)
            CheckFirstInsert();
        wires?.TurnOff();
    }

    private void SwitchObjects()
    {
        foreach (var one in objectsToEnableOnly)
        {
            if (!one.Exists())
                continue;
            one.SetActive(true);
            Device.TellOwnerOf(one, isThere: true);
        }
        foreach (var one in objectsToDestroy)
        {
            if (!one.Exists())
                continue;
            Device.TellOwnerOf(one, isThere: false);
            one.Destroy();
        }
        ActivateObjects();
    }

    private void ActivateObjects()
    {
        foreach (var one in objectsToActivate)
        {
            if (one.Exists())
                one.Send(nameof(Device.Activate));
        }
    }

    private void Fire(EventList events, EventList mirrored)
    {
        if (events.IsEmpty && m_mirrorEvents)
            mirrored.Fire();
        else
            events.Fire();
    }

    private void CheckFirstInsert()
    {
        if (!m_isFirstManualInsertEver || m_isFirstInsert && !m_activateOnFirstInsert)
            return;
        m_onFirstInsert.Fire();
        m_isFirstManualInsertEver = false;
    }
}
