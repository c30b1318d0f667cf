namespace Velorn.Game.Narrative;

/// <summary>Something that is only there when the story is lived through once more.</summary>
public sealed class NewGamePlusOnly : Component
{
    protected override void OnEnable() => Check();

    // In a level that has just been built the player may come later than this.
    protected override void OnStart() => Check();

    private void Check()
    {
        if (Controls.Instance is { } player && !player.IsPlayingNewGamePlus())
            Object.SetActive(false);
    }
}
