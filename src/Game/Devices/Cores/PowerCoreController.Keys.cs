namespace Velorn.Game.Devices;

/// <summary>
/// Slots for tablets. A writer stores its key on tablets; a reader requires a certain key and shows on its screens
/// whether the tablet has it.
/// </summary>
public sealed partial class PowerCoreController
{
    private static readonly string[] firstWrongKey = ["Misc_FirstInsertWrongKey1", "Misc_FirstInsertWrongKey2", "Misc_FirstInsertWrongKey3"];

    public bool isTabletSlot;

    /// <summary>The key of a writer; empty for readers.</summary>
    public string encKeyToProvide = "";

    /// <summary>Seconds for which the key is valid.</summary>
    public float encDurationToProvide = 5;

    public string requiredEncKey = "";

    /// <summary>The reader requires a random one of the keys below.</summary>
    public bool randomKey;
    public string[] randomKeys = [];

    public bool validKeyInserted;

    /// <summary>Once it has read the right key, it stays solved, even without the tablet.</summary>
    public bool staysRead;

    /// <summary>The text of a reader that has read the right key.</summary>
    public string readText = "ValidKey";

    /// <summary>It has read the right key at least once.</summary>
    public bool HasReadKey { get; private set; }

    /// <summary>Screens for the slot's function, its key and its state.</summary>
    public ScreenController? titleScreen;
    public ScreenController? centerScreen;
    public ScreenController? belowScreen;

    public Colour m_validKeyColor = new(0, 1, 0);
    public Colour m_invalidKeyColor = new(1, 0, 0);

    public EventList m_onCorrectKeyInsert = new();
    public EventList m_onWrongKeyInsert = new();

    private bool IsWriter => encKeyToProvide.Length > 0;

    public void SetKeyToProvide(string _newKey, float _newDuration)
    {
        if (!isTabletSlot || _newKey.Length == 0)
            return;
        (encKeyToProvide, encDurationToProvide) = (_newKey, _newDuration);
        ShowRole("KeyFormatterTitle");
    }

    public void SetRequiredKey(string _newKey)
    {
        if (!isTabletSlot)
            return;
        (requiredEncKey, encDurationToProvide) = (_newKey, -1);
        ShowRole("KeyReaderTitle");
    }

    public void OnValidKeyVisuals()
    {
        m_attachedLight?.SetLightColor(m_validKeyColor);
        Tell(readText, ScreenController.ColorType.GREEN);
        titleScreen?.SetGreenBG();
    }

    /// <summary>As after the right key was read. No event is fired.</summary>
    public void SetAsRead()
    {
        HasReadKey = true;
        OnValidKeyVisuals();
    }

    public void ReadyForKeyInsertVisuals()
    {
        if (staysRead && HasReadKey)
        {
            OnValidKeyVisuals();
            return;
        }
        Tell("InsertEncKey", ScreenController.ColorType.RED);
        titleScreen?.SetCyanBG();
    }

    public void OnInvalidKeyVisuals(bool isExpired)
    {
        m_attachedLight?.SetLightColor(m_invalidKeyColor);
        Tell(isExpired ? "InsertedKeyExpired" : "InvalidKey", ScreenController.ColorType.RED);
        titleScreen?.SetRedBG();
    }

    private void SetUpKey()
    {
        if (IsWriter)
        {
            SetKeyToProvide(encKeyToProvide, encDurationToProvide);
        }
        else
        {
            if (randomKey && randomKeys.Length > 1)
                requiredEncKey = Controls.PickRandom(randomKeys)!;
            SetRequiredKey(requiredEncKey);
        }
        if (!m_activePowerCore.Exists())
            Tell("InsertEncKey", ScreenController.ColorType.RED);
    }

    private void TakeKey(BlocScript thing, TabletController tablet)
    {
        if (IsWriter)
            Write(tablet);
        else if (requiredEncKey.Length > 0)
            Check(thing, tablet);
    }

    private void Write(TabletController tablet)
    {
        tablet.StartActiveKey(encKeyToProvide, encDurationToProvide, false, false);
        Tell("EncKeyUploaded", ScreenController.ColorType.CYAN);
        // He has found the writer that she would still speak of.
        InGameUIManager.Instance.CancelPlayRequestForDialogs(firstWrongKey[2..]);
    }

    private void Check(BlocScript thing, TabletController tablet)
    {
        var isRight = tablet.activeKey == requiredEncKey;
        validKeyInserted = isRight && tablet.remainingTime > 0;
        if (validKeyInserted)
        {
            HasReadKey = true;
            m_onCorrectKeyInsert.Fire();
            OnValidKeyVisuals();
            return;
        }
        StuckWatch.PlayerFailed();
        m_onWrongKeyInsert.Fire();
        OnInvalidKeyVisuals(isRight);
        if (isRight || !thing.playFirstWrongInsert || GameProgress.HasTriedWrongKey.Value)
            return;
        GameProgress.HasTriedWrongKey.Value = true;
        InGameUIManager.Instance.PlayDialog(firstWrongKey, delay: 0.5f);
    }

    private void GiveTabletBack(TabletController? tablet)
    {
        validKeyInserted = false;
        if (tablet == null)
            return;
        if (IsWriter)
            tablet.StartActiveKey(encKeyToProvide, encDurationToProvide, true, false);
        ReadyForKeyInsertVisuals();
    }

    private void ShowRole(string title)
    {
        titleScreen?.SetCyanBG();
        titleScreen?.SetLocalizedText(title);
        centerScreen?.SetCyanBG();
        ShowKey();
    }

    private void ShowKey()
    {
        if (isTabletSlot)
            centerScreen?.SetDirectText($"[ {World.Texts.Get(TabletController.WordFor(IsWriter ? encKeyToProvide : requiredEncKey))} ]");
    }

    private void Tell(string key, ScreenController.ColorType colour)
    {
        if (belowScreen is not { } screen)
            return;
        screen.SetLocalizedText(key);
        if (colour == ScreenController.ColorType.RED)
            screen.SetRedBG();
        else if (colour == ScreenController.ColorType.GREEN)
            screen.SetGreenBG();
        else
            screen.SetCyanBG();
    }
}
