namespace Velorn.Game.Player;

/// <summary>
/// A barrier along which the player slides as fast as he runs, so that he need not steer round each bend of it. Its z axis points through it.
/// </summary>
public sealed class Handrail : Component
{
    /// <summary>Its end would turn him away.</summary>
    internal bool Guides(Vector3 normal) => MathF.Abs(Vector3.Dot(normal, Object.Forward)) > 0.95f;
}
