namespace Velorn.Game.Devices;

/// <summary>A console with a sequence to repeat.</summary>
public sealed class SequenceSwitchController : Component
{
    /// <summary>It only stands for another console.</summary>
    public bool isPlaceHolder;
}
