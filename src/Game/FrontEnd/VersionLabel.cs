/*
 * Writes the assembly's version, cut to three numbers such as 1.2.3, into its label when enabled.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>Shows the game's version.</summary>
public sealed class VersionLabel : Component
{
    public static string Version { get; } = typeof(VersionLabel).Assembly.GetName().Version!.ToString(3);

    protected override void OnEnable() => Get<Label>()!.Text = Version;
}
