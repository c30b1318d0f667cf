namespace Velorn.Game.Devices;

/// <summary>A platform's sounds and looks.</summary>
public sealed partial class MovingPlatformController
{
    public bool playMoveSound;
    public AudioClip? moveSound;

    /// <summary>For a press moving back.</summary>
    public AudioClip? moveSound2;
    public AudioClip? moveSoundStop;
    public AudioClip? moveSoundLoop;
    public AudioClip? hitSound;

    /// <summary>Visible while it runs; the mesh for "off" otherwise.</summary>
    public SceneObject? onMesh;
    public MeshRenderer? offMesh;

    /// <summary>How much higher or lower a blow may sound.</summary>
    private const float StrikeRange = 0.06f;

    public EventList onEveryStartMoving = new();
    public EventList onEveryStopMoving = new();

    /// <summary>The first source is for single sounds, the second for looping ones and a press's impact.</summary>
    private AudioSource[] audios = [];
    private bool hasOnMaterials;

    public void SetOnMaterials()
    {
        ShowOnMesh(true);
        if (!hasOnMaterials)
            onEveryStartMoving.Fire();
        hasOnMaterials = true;
    }

    public void SetOffMaterials() => ShowStop(isPassing: false);

    /// <summary>At a node without a stop, only the events are fired: look and sound stay.</summary>
    private void ShowStop(bool isPassing)
    {
        var wasOn = hasOnMaterials;
        hasOnMaterials = false;
        if (wasOn)
            onEveryStopMoving.Fire();
        if (isPassing)
        {
            SetOnMaterials();
            return;
        }
        ShowOnMesh(false);
        if (!wasOn || !playMoveSound || IsNamedSmasher || audios.Length == 0)
            return;
        audios[0].PlayOnce(moveSoundStop);
        if (audios.Length > 1)
            audios[1].Stop();
    }

    private void ShowOnMesh(bool isOn)
    {
        if (offMesh.Exists())
            SetPart(onMesh, isOn);
    }

    private void PlayDeparture()
    {
        if (!playMoveSound)
            return;
        if (audios.Length > 0)
            audios[0].Clip = IsNamedSmasher && currentWaypointIndex != 0 ? moveSound2 : moveSound;
        if (!IsNamedSmasher && audios.Length > 1)
        {
            audios[1].Loop = true;
            audios[1].Play(moveSoundLoop);
        }
        if (!IsLift && audios.Length > 0)
            audios[0].Play();
        SetOnMaterials();
    }
}
