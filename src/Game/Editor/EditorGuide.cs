using State = Velorn.Game.Editor.LevelEditorController.LevelEditorState;

namespace Velorn.Game.Editor;

/// <summary>One line that tells somebody new what comes next, and why something did not happen.</summary>
public sealed class EditorGuide : Component
{
    private const float UsualTime = 5;
    private const int EnoughWalls = 4, EnoughGround = 4;

    /// <summary>Over the palette, and where that is not, at the lower edge.</summary>
    private const float AbovePalette = 306, AtEdge = 24;

    private readonly record struct Step(string Text, Func<EditorGuide, bool> IsDone);

    private static readonly Step[] steps =
    [
        new("The footprint is where you start. Hold the left mouse button and move to lay floor.", guide => guide.Count("Ground_4x4") >= EnoughGround),
        new("Drag with the right button to look around, fly with W A S D. A short right click removes.", guide => guide.hasLooked || guide.CountAll(Family.Wall) > 0),
        new("Choose a wall below and draw it along an edge. Ctrl and the wheel turn it.", guide => guide.CountAll(Family.Wall) >= EnoughWalls),
        new("Under \"Activables\" are doors, cubes and plates. Put a door where a wall would stand.", guide => guide.CountAll(Family.Door) > 0),
        new("Now a pressure plate and a cube, on the floor.", guide => guide.CountAll(Family.Plate) > 0 && guide.CountAll(Family.Cube) > 0),
        new("Drag from the plate to the door: that is what it shall open.", guide => guide.editor.objectsPlaced.Values.Any(info => info.connectionsCount > 0)),
        new(@"Try it:  /Keyboard_F2\", guide => guide.hasPlayed),
    ];

    private LevelEditorController editor = null!;
    private Label text = null!;
    private SceneObject card = null!;
    private string? news;
    private float newsLeft;
    private int step;
    private bool hasPlayed, hasLooked;

    internal static EditorGuide Build(SceneObject parent, LevelEditorController editor)
    {
        var holder = new SceneObject("Guide", parent);
        return holder.Add<EditorGuide>(guide =>
        {
            var card = holder.AddCard("Card", new Vector2(960, 66));
            card.Object.Add<Anchors>(anchors => anchors.Bottom = new Anchor(0, AbovePalette));
            (guide.editor, guide.card) = (editor, card.Object);
            guide.text = card.Object.AddLabel("Text", "", new Vector2(920, 62));
            guide.text.FontSize = 24;
        });
    }

    /// <summary>For a moment, before what comes next.</summary>
    public void Say(string words, float seconds = UsualTime) => (news, newsLeft) = (words, seconds);

    public void Played() => hasPlayed = true;

    public void Saved() => Say("Saved.", 2);

    public void Loaded(int count) => Say($"Opened: {count} things.", 3);

    public void Placed(LevelEditorController by, Placeable kind)
    {
        if (kind.Family is Family.Cube or Family.Plate && by.objectsPlaced.Values.All(info => !info.sourceObjName.Contains("Ground")))
            Say("Lay floor under it, or it falls.");
    }

    protected override void OnFrame()
    {
        newsLeft -= Time.RealDelta;
        if (newsLeft <= 0)
            news = null;
        hasLooked |= World.Input.Mouse.IsHeld(MouseButton.Right) && World.Input.Mouse.Motion.Length() > 4;
        while (step < steps.Length && steps[step].IsDone(this))
            step++;
        var words = news ?? Choose();
        card.SetActive(words != "");
        Place(LevelEditorController.currentState == State.EDITING_THIRD_PERSON ? AbovePalette : AtEdge);
        text.Text = words;
    }

    private void Place(float height)
    {
        var anchors = card.Get<Anchors>()!;
        if (anchors.Bottom!.Offset == height)
            return;
        anchors.Bottom.Offset = height;
        anchors.Refresh();
    }

    private string Choose()
    {
        if (LevelEditorController.currentState == State.REAL_PLAY)
            return @"/Keyboard_F2\  back to building     /Keyboard_1\  taser     /Keyboard_2\  jetpack";
        if (LevelEditorController.currentState == State.EDITING_FIRST_PERSON)
            return @"You fly through everything here.  /Keyboard_F3\  back to building";
        if (ConnectionOptions.IsEditingConnection())
            return ConnectionOptions.Advice;
        if (editor.isCreatingConnection)
            return "Let go over what it shall act on.";
        if (ObjectViewer.viewedObject != null)
            return "Click on the floor to go on building.";
        if (editor.cableBelowCursor != null)
            return "Click to change what happens here.";
        if (LevelEditorController.IsConnectable(editor.objectBelowCursor))
            return "Click for its settings. Drag from here to what it shall act on.";
        if (LevelEditorController.IsSelectable(editor.objectBelowCursor))
            return "Click for its settings.";
        if (step == 0 && editor.HasFile && editor.objectsPlaced.Count == 0)
            return steps[0].Text + @"   /Keyboard_F9\  opens your last level.";
        return step < steps.Length ? steps[step].Text : "";
    }

    private int Count(string source) => editor.objectsPlaced.Values.Count(info => info.sourceObjName == source);

    private int CountAll(Family family) => editor.objectsPlaced.Values.Count(info => editor.GetSourceObjectByName(info.sourceObjName)?.Family == family);
}
