namespace Velorn.Game.Player;

/// <summary>Wind that moves a flying player. It does not affect one who stands.</summary>
public sealed class Wind : Component
{
    /// <summary>Metres a second, in the world's axes.</summary>
    public Vector3 speed;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == "Player")
            WindPush.Instance?.Enter(this);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Tag == "Player")
            WindPush.Instance?.Leave(this);
    }

    protected override void OnDisable() => WindPush.Instance?.Leave(this);
}
