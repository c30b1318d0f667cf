namespace Velorn.Game.Devices;

/// <summary>Where a carried object is held.</summary>
public sealed class HandController : Component
{
    private static HandController? instance;

    private bool isRotatingMirror;

    /// <summary>The hand of the level's player, or none.</summary>
    public static HandController? Instance => instance.Exists() ? instance : null;

    public static bool IsRotatingMirror => Instance?.isRotatingMirror ?? false;

    public bool IsCrouched { get; private set; }

    protected override void OnCreate() => instance = this;

    public static void SetIsRotatingMirror(bool state)
    {
        if (Instance is { } hand)
            hand.isRotatingMirror = state;
    }

    public static void SetCrouchMode(bool crouched)
    {
        if (Instance is not { } hand)
            return;
        hand.IsCrouched = crouched;
        hand.UpdateOffset();
    }

    public void UpdateOffset() { }

    /// <summary>Whether the object can be put down here.</summary>
    public void CheckCollision(BlocScript activeBloc) { }
}
