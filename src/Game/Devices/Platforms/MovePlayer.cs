namespace Velorn.Game.Devices;

/// <summary>A moving surface that carries the player along.</summary>
public sealed class MovePlayer : Component
{
    /// <summary>Metres a second.</summary>
    public Vector3 moveSpeed;

    public void OnObjectEntered(SceneObject entered) { }

    public void OnObjectExited(SceneObject left) { }
}
