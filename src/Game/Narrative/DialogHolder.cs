namespace Velorn.Game.Narrative;

/// <summary>The voices of a level.</summary>
public sealed class DialogHolder : Component
{
    private static DialogHolder? instance;

    public static DialogHolder? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;
}
