namespace Velorn.Game.Devices;

/// <summary>A tablet that transports a key from a writer's slot to a reader's.</summary>
public sealed partial class TabletController : Component
{
    private bool firstFormat = true;

    public string activeKey = "";
    public bool isEncryptionKey;
    public BlocScript? associatedBlocScript;

    /// <summary>Seconds for which the key is valid; negative if expired.</summary>
    public float remainingTime = -1;

    public EventList onFormatKey = new();
    public EventList onFirstFormat = new();

    /// <summary>The text that shows a key to the player. A key without one is shown as it is.</summary>
    public static string WordFor(string key) => World.Current.Texts.Has("TabletWord_" + key) ? "TabletWord_" + key : key;

    /// <summary>Called by a writer's slot.</summary>
    public void StartActiveKey(string _newActiveKey, float _duration, bool _newRunTimer, bool _fromSave)
    {
        if (!_fromSave)
            SetKeyDuration(_duration);
        SetKey(_newActiveKey, _fromSave);
    }

    public void SetKey(string _newActiveKey, bool _fromSave)
    {
        if (_fromSave)
            return;
        activeKey = _newActiveKey;
        if (firstFormat)
            onFirstFormat.Fire();
        firstFormat = false;
        onFormatKey.Fire();
    }

    public void SetKeyDuration(float _duration) => remainingTime = _duration;
}
