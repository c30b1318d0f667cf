/*
 * Shows the settings of the selected device and carries edits back to it. Setting viewedObject
 * leads to Open, which throws away the old rows, builds one per setting and lets Refresh fill in
 * the values and lay out the card. An edit in a row ends in Change, which writes to the device,
 * stores and restarts it, then refreshes the rows. Build must have run before a selection can open
 * the panel, and it clears any earlier selection.
 */
using System.Globalization;

namespace Velorn.Game.Editor;

/// <summary>The selected device's panel with its settings. Changes apply at once.</summary>
public sealed class ObjectViewer : Component
{
    private const float Width = 440, RowHeight = 58;

    private static ObjectViewer? instance;
    private static Placed? m_viewedObject;

    /// <summary>
    /// In the order of the device's settings. Exactly one of Check and Number is set in each entry,
    /// which Refresh relies on.
    /// </summary>
    private readonly List<(DeviceSetting Setting, SceneObject Row, Toggle? Check, TextInput? Number)> rows = [];
    private SceneObject holder = null!;
    private SceneObject content = null!;
    private Sprite card = null!;
    private Label title = null!;
    /// <summary>
    /// True while Refresh writes values into the inputs, so that Change does not take them for
    /// edits by the player.
    /// </summary>
    private bool isRefreshing;

    /// <summary>The selected object, or null when it was removed.</summary>
    public static Placed? viewedObject
    {
        get => m_viewedObject.Exists() ? m_viewedObject : null;
        set
        {
            // Choosing the same living object again leaves the panel as it is. Null or a removed
            // object passes, so that the panel closes.
            if (m_viewedObject == value && value.Exists())
                return;
            m_viewedObject = value;
            LevelEditorController.Instance?.SetHighlightForSelected(value);
            if (instance.Exists())
                instance.Open();
        }
    }

    /// <summary>Its kind and number, for example "Door 3", which no line break parts.</summary>
    public static string GetObjectFullName(Placed placed) => $"{Utils.GetLoc(placed.Kind.TitleKey)}\u00A0{LevelEditorController.Instance?.objectsPlaced.IndexOf(placed.Object.Name)}";

    internal static void Build(SceneObject parent)
    {
        var holder = new SceneObject("Object viewer", parent);
        holder.Add<ObjectViewer>(viewer =>
        {
            (instance, m_viewedObject) = (viewer, null);
            // The height of 200 is provisional: Refresh sets it from the number of visible rows.
            viewer.card = holder.AddCard("Card", new Vector2(Width, 200));
            viewer.holder = viewer.card.Object;
            viewer.holder.Add<HitArea>();
            viewer.holder.Add<Anchors>(anchors => (anchors.Right, anchors.Top) = (new Anchor(1, -2 * Theme.Gap), new Anchor(1, -410)));
            viewer.title = viewer.holder.AddLabel("Title", "", new Vector2(Width - 40, 50));
            viewer.content = new SceneObject("Rows", viewer.holder);
            viewer.holder.SetActive(false);
        });
    }

    /// <summary>
    /// Open composes the title from a translated text only once, so changed texts need a rebuild.
    /// </summary>
    protected override void OnEnable() => World.Texts.Changed += Open;

    protected override void OnDisable() => World.Texts.Changed -= Open;

    private void Open()
    {
        // Goes through a copy, because destroying a child changes the list of children.
        foreach (var child in content.Children.ToArray())
            child.DestroyNow();
        rows.Clear();
        if (viewedObject is not { Kind.Device: { HasPanel: true } device } shown || shown.Device is not { } part)
        {
            holder.SetActive(false);
            return;
        }
        title.Text = GetObjectFullName(shown);
        foreach (var setting in device.Settings)
            rows.Add(AddRow(setting));
        holder.SetActive(true);
        Refresh(part);
    }

    private (DeviceSetting, SceneObject, Toggle?, TextInput?) AddRow(DeviceSetting setting)
    {
        var size = new Vector2(Width - 40, RowHeight - 6);
        if (setting.IsSwitch)
        {
            var check = content.AddToggle(setting.Key, "", size);
            check.Reading(setting.TextKey, 24);
            check.Changed.Listen((bool value) => Change(setting, value ? 1 : 0));
            return (setting, check.Object, check, null);
        }
        var row = new SceneObject(setting.Key, content);
        row.AddLabel("Label", "", new Vector2(230, size.Y), new Vector2(-75, 0), TextAlignment.Left).Reading(setting.TextKey, 24);
        var number = row.AddTextInput("Number", "", new Vector2(140, size.Y), new Vector2(size.X / 2 - 70, 0));
        (number.Kind, number.Limit) = (TextInputKind.Number, 8);
        // Runs while the player is still typing, so the text may be half a number.
        number.Changed.Listen((string text) => ChangeNumber(setting, text));
        return (setting, row, null, number);
    }

    /// <summary>Ignores incomplete numbers.</summary>
    private void ChangeNumber(DeviceSetting setting, string text)
    {
        // Typing "0.5" passes through "0", which is not positive, and "0.", which ends in a point;
        // only "0.5" reaches the device.
        if (text.Length > 0 && text[^1] is not ('.' or ',') && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && value > 0 && float.IsFinite(value))
            Change(setting, value);
    }

    private void Change(DeviceSetting setting, float value)
    {
        if (isRefreshing || viewedObject is not { Kind.Device: { } device } shown || shown.Device is not { } part)
            return;
        // The order matters: the new value must be in the device before KeepSettings copies all
        // its settings to the level's data, and Apply then restarts the device with them. Refresh
        // comes last, since one setting can change others or decide whether they are offered.
        setting.Set(part, value);
        shown.KeepSettings();
        device.Apply(shown.Object);
        LevelEditorController.Instance?.OnSettingChanged();
        Refresh(part);
    }

    private void Refresh(Component part)
    {
        isRefreshing = true;
        var count = 0;
        foreach (var (setting, row, check, number) in rows)
        {
            row.SetActive(setting.IsOffered(part));
            if (row.Active)
                count++;
            // A number field in use keeps its text. Otherwise typing "0.50" would turn into "0.5"
            // under the player's hands.
            if (check != null)
                check.Value = setting.Get(part) != 0;
            else if (!number!.IsSelected)
                number.Value = setting.Get(part).ToString("G7", CultureInfo.InvariantCulture);
        }
        isRefreshing = false;
        // With three visible rows the height is 3 * 58 + 80 = 254. The title then sits at 127 - 36
        // = 91 and the rows at 28, -30 and -88, which leaves 10 below the last one.
        var height = count * RowHeight + 80;
        card.Height = height;
        holder.Get<Anchors>()!.Refresh();
        title.Object.LocalPosition = new Vector3(0, height / 2 - 36, 0);
        var y = height / 2 - 70 - RowHeight / 2;
        // Only visible rows move y down, so hidden ones leave no gap.
        foreach (var (_, row, _, _) in rows.Where(row => row.Row.Active))
        {
            row.LocalPosition = new Vector3(0, y, 0);
            y -= RowHeight;
        }
    }
}
