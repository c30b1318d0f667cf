namespace Velorn.Game.Gadgets;

/// <summary>A tablet that can carry an encryption key.</summary>
public sealed class TabletController : Component, ISavedObject
{
    public void QuickSaveNow(string _id) { }

    public void QuickLoadNow(string _id) { }
}
