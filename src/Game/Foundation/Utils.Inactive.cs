namespace Velorn.Game.Foundation;

/// <summary>Calls that are there to be made and have nothing to do.</summary>
public sealed partial class Utils
{
    /// <summary>Batches on their way cannot be called back.</summary>
    public void CancelComponentMessagesSend() { }
}
