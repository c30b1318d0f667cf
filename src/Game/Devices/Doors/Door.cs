namespace Velorn.Game.Devices;

/// <summary>A panel that slides aside, waits, and slides back.</summary>
public sealed class Door : Component
{
    /// <summary>Metres towards its left.</summary>
    public float translateValue;

    /// <summary>Seconds for each way.</summary>
    public float easeTime;
    public Ease ease;

    /// <summary>Seconds it stays open.</summary>
    public float waitTime;

    public Vector3 StartlocalPos;
    public Vector3 endlocalPos;

    private bool isMoving;

    protected override void OnStart()
    {
        StartlocalPos = Object.LocalPosition;
        if (Get<MeshRenderer>() is { } panel)
            panel.IsFixed = false;
    }

    /// <summary>A panel on its way goes on with it.</summary>
    public void OpenDoor()
    {
        if (isMoving)
            return;
        isMoving = true;
        Slide(StartlocalPos, -translateValue, () => StartRoutine(WaitAndClose()));
    }

    private IEnumerator<Wait> WaitAndClose()
    {
        endlocalPos = Object.LocalPosition;
        yield return Wait.Seconds(waitTime);
        Slide(endlocalPos, translateValue, () => isMoving = false);
    }

    private void Slide(Vector3 from, float way, Action arrived)
    {
        // Its own right, as its parent sees it.
        var right = Vector3.Transform(Vector3.UnitX, Object.LocalRotation);
        Object.TweenValue(0, way, easeTime, value => Object.LocalPosition = from + right * value).Eased(ease).Ended.Listen(arrived);
        Get<AudioSource>()?.Play();
    }
}
