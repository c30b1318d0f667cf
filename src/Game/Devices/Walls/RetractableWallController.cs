namespace Velorn.Game.Devices;

/// <summary>A wall that slides out and back. Its clip runs from hidden to fully out. It is only updated while it moves.</summary>
public sealed class RetractableWallController : Component
{
    /// <summary>Walls retract faster than they come out.</summary>
    private const float RetractSpeed = 1.3f;

    private const float Margin = 0.1f;

    public bool m_isDeployed = true;
    public float speedMultiplier = 1;

    /// <summary>Plays the clip for walls that stay out.</summary>
    public bool remain;
    public string deployRemainAnimName = "RetractableWall_Deploy_Remain";
    public string deployAndHideAnimName = "RetractableWall_DeployAndHide";
    public ClipPlayer? m_animation;

    /// <summary>Kills the player while the wall moves, depending on the flags.</summary>
    public BoxCollider? killzoneCollider;
    public bool killzoneOnRetract;
    public bool killzoneOnDeploy;

    public EventList onRetract = new();
    public EventList onDeploy = new();

    private ClipState? Clip => m_animation.Exists() ? m_animation[remain ? deployRemainAnimName : deployAndHideAnimName] : null;

    public bool IsDeployed() => m_isDeployed;

    public void Activate()
    {
        if (m_isDeployed)
            Retract();
        else
            Deploy();
    }

    public void Deploy() => Deploy(out _, 1);

    public void Retract() => Retract(out _, 1);

    /// <param name="_animationDuration">The time until the next wall in a row may start, in seconds.</param>
    public void Deploy(out float _animationDuration, float _speedOverride) => Move(true, _speedOverride, out _animationDuration);

    public void Retract(out float _animationDuration, float _speedOverride) => Move(false, _speedOverride, out _animationDuration);

    public void DeployInstant() => Jump(true);

    public void RetractInstant() => Jump(false);

    /// <summary>Called when it has stopped.</summary>
    public void Sleep()
    {
        if (Clip is not { } clip)
            return;
        m_animation!.Sample(clip.Name);
        m_animation.Stop();
        SetAwake(false);
    }

    private void Move(bool isOut, float speed, out float duration)
    {
        duration = 0;
        if (m_isDeployed == isOut || Clip is not { } clip)
            return;
        Wake(isOut);
        speed *= speedMultiplier;
        clip.Speed = isOut ? speed : -RetractSpeed * speed;
        // While moving, it reverses from its present position.
        if (!m_animation!.IsPlaying)
            clip.Time = isOut ? 0 : clip.Length;
        m_animation.Play(clip.Name);
        CallLater(nameof(Sleep), clip.Length / speed + Margin);
        duration = clip.Length / speed - Margin;
        Tell(isOut);
    }

    private void Jump(bool isOut)
    {
        if (m_isDeployed == isOut || Clip is not { } clip)
            return;
        Wake(isOut);
        m_animation!.Stop();
        clip.Time = isOut ? clip.Length : 0;
        Sleep();
        Tell(isOut);
    }

    private void Wake(bool isOut)
    {
        CancelCalls(nameof(Sleep));
        SetAwake(true);
        m_isDeployed = isOut;
        killzoneCollider?.Enabled = isOut ? killzoneOnDeploy : killzoneOnRetract;
    }

    private void SetAwake(bool isAwake) => Enabled = m_animation!.Enabled = isAwake;

    private void Tell(bool isOut) => (isOut ? onDeploy : onRetract).Fire();
}
