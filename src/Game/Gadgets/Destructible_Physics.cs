namespace Velorn.Game.Gadgets;

/// <summary>A thing that bursts when shot, such as a cardboard box.</summary>
public sealed class Destructible_Physics : Component, ISavedObject
{
    public bool isCardboardBox;

    /// <summary>Seconds between two kicks that count.</summary>
    public float kickInterval = 2;

    public void QuickSaveNow(string _id) { }

    public void QuickLoadNow(string _id) { }
}
