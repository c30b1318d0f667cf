using System.Runtime.InteropServices;

namespace Velorn.Game.Hud;

/// <summary>
/// The list of what is to do. An objective stays active until it is accomplished; its line is only shown for a while. Below them
/// stands the task of the place, as long as there is no other: <see cref="PlaceTask"/> says which one it is.
/// </summary>
public sealed class TaskList(InGameUIManager hud)
{
    private const float FinishDelay = 0.5f;

    /// <summary>The distance between two lines.</summary>
    private const float LineHeight = 58;

    /// <summary>Its first line below the safe area's edge; higher while a console's page fills the screen's middle.</summary>
    internal const float Place = -30, PlaceOverPage = 14;

    /// <summary>Copied for each line.</summary>
    public ObjectiveEntryController template = null!;

    private readonly List<ObjectiveEntryController> lines = [];

    /// <summary>The active objectives. The last one is the current task.</summary>
    private readonly List<string> active = [];

    internal ReadOnlySpan<ObjectiveEntryController> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>The line of the place's task, once there was one.</summary>
    public ObjectiveEntryController? PlaceLine { get; private set; }

    /// <summary>What the player was told to do last, as long as it is not done.</summary>
    public string? Current => active.Count > 0 ? active[^1] : null;

    public bool IsAnyVisible => lines.Exists(line => line.Object.ActiveInHierarchy);

    /// <summary>Something has come that stays when the statistics close.</summary>
    public bool HasNews { get; private set; }

    public bool IsActive(string key) => active.Contains(key);

    /// <summary>Shows an objective. All others are always marked as done, except those to cancel.</summary>
    /// <param name="key">Empty if there is no new one.</param>
    /// <param name="isDone">It is shown with its tick.</param>
    /// <param name="done">One that may have left the list already, but is still to be seen.</param>
    /// <param name="cancelled">One of the others, or empty.</param>
    public void Tell(string key, bool isDone = false, string done = "", bool cancelsOthers = false, string cancelled = "")
    {
        HasNews = true;
        HidePlaceLine(atOnce: true);
        ShowAll(0, 10);
        Accomplish(done, FinishDelay);
        foreach (var other in active.Where(other => other != key).ToArray())
        {
            if (cancelsOthers || other == cancelled)
                Cancel(other, FinishDelay);
            else
                Accomplish(other, FinishDelay);
        }
        if (key.Length > 0)
        {
            var line = AddOrGet(key);
            // Shown at once, it would slide over the line above.
            if (isDone && !line.currentlyDisplayed)
                line.Object.LocalPosition = line.Object.LocalPosition with { Y = line.desiredYPosition };
            line.Show(isDone ? 0 : 1.2f, isDone ? 2.2f : 6, false);
            if (isDone)
                Accomplish(key, FinishDelay);
        }
        hud.taskMarkers.RemoveFinished();
    }

    /// <summary>Marks an objective as done.</summary>
    public void Accomplish(string key, float delay, bool endsNow = true)
    {
        LineOf(key)?.Accomplish(delay);
        if (endsNow)
            active.Remove(key);
    }

    /// <summary>Marks an objective as cancelled.</summary>
    public void Cancel(string key, float delay)
    {
        LineOf(key)?.Cancel(delay);
        active.Remove(key);
    }

    /// <summary>Takes an objective off the list unmarked, as it is not done yet but another takes its place for now.</summary>
    public void Withdraw(string key)
    {
        active.Remove(key);
        if (LineOf(key) is not { } line)
            return;
        lines.Remove(line);
        line.Object.Destroy();
        CloseGaps();
    }

    public void WithdrawAll()
    {
        foreach (var key in active.ToArray())
            Withdraw(key);
        hud.taskMarkers.RemoveFinished();
    }

    /// <summary>Shows all lines, one after the other.</summary>
    public void ShowAll(float delay, float duration)
    {
        foreach (var (i, line) in lines.Index())
            line.Show(delay + 0.15f * i, duration, false);
    }

    /// <summary>For a player who asks.</summary>
    public void ShowWhole(float duration)
    {
        HasNews = false;
        foreach (var line in lines)
            line.ShowWhole(duration);
    }

    public void Hide(bool atOnce)
    {
        foreach (var line in lines)
            line.Hide(atOnce);
        HidePlaceLine(atOnce);
    }

    /// <summary>Shows the task of the place, below what was just done, as long as that is still to be seen.</summary>
    public void ShowPlaceLine(string key, float duration, bool isNews = false)
    {
        if (!PlaceLine.Exists())
        {
            PlaceLine = template.Object.Copy(template.Object.Parent).Get<ObjectiveEntryController>()!;
            PlaceLine.Object.Name = "Task of the place";
        }
        PlaceLine.SetLocalizedKey(key);
        SoftText.WriteOn(PlaceLine.text, PlaceLine.ground, hud.whitePlace.Exists());
        PlaceLine.checkbox.Get<Sprite>()!.Colour = SoftText.OpenSign(hud.whitePlace.Exists());
        if (!PlaceLine.currentlyDisplayed)
        {
            CloseGaps();
            PlaceLine.Object.LocalPosition = PlaceLine.Object.LocalPosition with { Y = PlaceLine.desiredYPosition };
        }
        PlaceLine.Show(0, duration, false);
        HasNews |= isNews;
    }

    public void HidePlaceLine(bool atOnce)
    {
        if (PlaceLine is { currentlyDisplayed: true })
            PlaceLine.Hide(atOnce);
    }

    /// <summary>Whoever reads his task sees it done before the next one stands below it.</summary>
    public void TickPlaceLine()
    {
        var line = PlaceLine!;
        line.Object.Name = "ObjectiveEntry_ " + line.assignedKey;
        lines.Add(line);
        line.Accomplish(0);
        PlaceLine = null;
        CloseGaps();
    }

    /// <summary>Called after the language was changed.</summary>
    public void RefreshTexts()
    {
        foreach (var line in lines)
            line.RefreshText();
        PlaceLine?.RefreshText();
    }

    public void Step()
    {
        template.Object.Parent!.LocalPosition = new Vector3(0, PlayerControl.Instance is { IsInMiniGame: true } ? PlaceOverPage : Place, 0);
        foreach (var line in lines)
            line.Step();
        PlaceLine?.Step();
        if (lines.RemoveAll(Leaves) > 0)
            CloseGaps();

        static bool Leaves(ObjectiveEntryController line)
        {
            if (!line.IsDone || line.Object.Active)
                return false;
            line.Object.Destroy();
            return true;
        }
    }

    public void Reset()
    {
        foreach (var line in lines)
            line.Object.Destroy();
        lines.Clear();
        active.Clear();
        PlaceLine?.Object.Destroy();
        PlaceLine = null;
    }

    private ObjectiveEntryController? LineOf(string key) =>
        lines.Find(line => line.assignedKey == key && !line.accomplished && !line.cancelled);

    private ObjectiveEntryController AddOrGet(string key)
    {
        if (!IsActive(key))
            active.Add(key);
        if (LineOf(key) is { } known)
            return known;
        var made = template.Object.Copy(template.Object.Parent).Get<ObjectiveEntryController>()!;
        made.Object.Name = "ObjectiveEntry_ " + key;
        made.SetLocalizedKey(key);
        made.desiredYPosition = -LineHeight * lines.Count;
        // It starts at the line above and slides down.
        made.Object.LocalPosition = made.Object.LocalPosition with { Y = -LineHeight * Math.Max(0, lines.Count - 1) };
        lines.Add(made);
        return made;
    }

    private void CloseGaps()
    {
        foreach (var (i, line) in lines.Index())
            line.desiredYPosition = -LineHeight * i;
        PlaceLine?.desiredYPosition = -LineHeight * lines.Count;
    }
}
