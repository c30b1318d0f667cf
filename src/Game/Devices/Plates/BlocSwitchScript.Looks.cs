/*
 * Shows the plate's position by a clip, a pair of meshes and a sound. Move does all three when a
 * weight presses or leaves the plate. Forced changes use PlayFromEnd for the clip instead, and
 * their callers choose whether meshes and sound follow.
 */
namespace Velorn.Game.Devices;

/// <summary>The plate's animation, colours and sounds.</summary>
public sealed partial class BlocSwitchScript
{
    private const string Down = "Activate";
    private const float PressSpeed = 2;

    /// <summary>Has the clip "Activate", in which the plate goes down.</summary>
    public ClipPlayer? m_animation;

    public MeshRenderer? meshOff;
    public MeshRenderer? meshOn;
    public AudioSource? m_audioSource;
    public AudioClip? m_dropOnSound;
    public AudioClip? m_dropOffSound;

    public void SetOffMaterials() => ShowPressed(false);

    private void ShowPressed(bool state)
    {
        if (meshOff.Exists())
            meshOff.Enabled = !state;
        if (meshOn.Exists())
            meshOn.Enabled = state;
    }

    private void Move(float speed, bool dropOn)
    {
        if (m_animation?[Down] is { } clip)
        {
            // Press passes 2 and Rise passes -2, so one clip serves both directions.
            clip.Speed = speed;
            m_animation.Play(Down);
        }
        ShowPressed(dropOn);
        m_audioSource?.Play(dropOn ? m_dropOnSound : m_dropOffSound);
    }

    /// <summary>Starts from the fully pressed position.</summary>
    private void PlayFromEnd(float speed)
    {
        if (m_animation?[Down] is not { } clip)
            return;
        clip.Speed = speed;
        // At speed 1 the clip is already over, so the plate is down at once. At -1 it rises over
        // the clip's length, and at -100 in a hundredth of that.
        clip.Time = clip.Length;
        m_animation.Play(Down);
    }
}
