namespace Velorn.Game.Foundation;

/// <summary>Calls that are there to be made and have nothing to do.</summary>
public sealed partial class InputActionsSingleton
{
    /// <summary>Asking for the hub has made it already.</summary>
    public void Init() { }
}
