namespace Velorn.Game.Devices;

/// <summary>What one sees and hears of its going and standing.</summary>
public sealed partial class MovingPlatformController
{
    public bool playMoveSound;
    public AudioClip? moveSound;

    /// <summary>A press on its way back.</summary>
    public AudioClip? moveSound2;
    public AudioClip? moveSoundStop;
    public AudioClip? moveSoundLoop;
    public AudioClip? hitSound;

    /// <summary>Together with the off mesh: shown while it runs.</summary>
    public SceneObject? onMesh;
    public MeshRenderer? offMesh;

    public EventList onEveryStartMoving = new();
    public EventList onEveryStopMoving = new();

    /// <summary>The first is for single sounds, the second for those that go on, and for the blow of a press.</summary>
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

    /// <summary>One that goes on at once keeps its look and its sound; only the events tell of the node.</summary>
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
