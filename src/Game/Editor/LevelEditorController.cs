namespace Velorn.Game.Editor;

/// <summary>Builds levels out of a palette of objects, and lets them be played.</summary>
public sealed partial class LevelEditorController : Component
{
    public enum LevelEditorState { EDITING_FIRST_PERSON, EDITING_THIRD_PERSON, REAL_PLAY, NOT_IN_LEVEL_EDITOR }

    private static LevelEditorController? instance;

    /// <summary>Never set back when the editor is left: ask for <see cref="Instance"/> first.</summary>
    public static LevelEditorState currentState = LevelEditorState.NOT_IN_LEVEL_EDITOR;

    public static LevelEditorController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate()
    {
        instance = this;
        currentState = LevelEditorState.EDITING_THIRD_PERSON;
    }

    public void PrepareCharacterForRealPlay() { }

    public void StopRealPlayMode() { }
}
