namespace Velorn.Game.Foundation;

/// <summary>Tells the developer when its object goes off.</summary>
public sealed class LogHelper : Component
{
    protected override void OnDisable() => Log.Info($"OBJECT {Object.Name} is DISABLED NOW");
}
