namespace Velorn.Game.FrontEnd;

/// <summary>Keeps its label on the version of the game.</summary>
public sealed class VersionLabel : Component
{
    public static string Version { get; } = typeof(VersionLabel).Assembly.GetName().Version!.ToString(3);

    protected override void OnEnable() => Get<Label>()!.Text = Version;
}
