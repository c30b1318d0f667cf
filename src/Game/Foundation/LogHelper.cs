namespace Velorn.Game.Foundation;

/// <summary>Logs when its object is disabled.</summary>
public sealed class LogHelper : Component
{
    protected override void OnDisable() => Log.Info($"OBJECT {Object.Name} is DISABLED NOW");
}
