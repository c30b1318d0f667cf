namespace Velorn.Game.Player;

/// <summary>No level asks for it yet: marks what is not needed together with a <see cref="TimeManipulator"/>.</summary>
public sealed class DestroyIfTimeManipulator : Component
{
    /// <summary>It is the other way round: not needed without one.</summary>
    public bool destroyOnlyIfNotHaveIt;
}
