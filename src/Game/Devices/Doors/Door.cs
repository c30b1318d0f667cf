namespace Velorn.Game.Devices;

/// <summary>A sliding panel that opens, waits and closes again.</summary>
public sealed class Door : Component
{
    /// <summary>How far it slides to its left, in metres.</summary>
    public float translateValue;

    /// <summary>Seconds for opening, and for closing.</summary>
    public float easeTime;
    public Ease ease;

    /// <summary>Seconds that it stays open.</summary>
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

    /// <summary>Ignored while it is moving.</summary>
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
        // The local right axis in the parent's space.
        var right = Vector3.Transform(Vector3.UnitX, Object.LocalRotation);
        Object.TweenValue(0, way, easeTime, value => Object.LocalPosition = from + right * value).Eased(ease).Ended.Listen(arrived);
        Get<AudioSource>()?.Play();
    }
}
