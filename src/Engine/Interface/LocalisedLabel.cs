namespace Velorn.Engine.Interface;

/// <summary>Shows the text of a key on its object's label. Disabled, it does not change the label.</summary>
public sealed class LocalisedLabel : Component
{
    private string key = "";

    /// <summary>A missing text shows the key itself.</summary>
    public string Key
    {
        get => key;
        set
        {
            key = value;
            if (Object != null && Enabled)
                Refresh();
        }
    }

    protected internal override void OnEnable()
    {
        World.Texts.Changed += Refresh;
        Refresh();
    }

    protected internal override void OnDisable() => World.Texts.Changed -= Refresh;

    /// <summary>Reads the text again; works on inactive objects too.</summary>
    public void Refresh()
    {
        if (key != "" && Get<Label>() is { } label)
            label.Text = World.Texts.Get(key);
    }
}
