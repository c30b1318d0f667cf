namespace Velorn.Game.Gadgets;

/// <summary>
/// On the last Pandora box: at its first pickup the lights go out while the museum's corridor is replaced by another one. The
/// box can't be put down meanwhile.
/// </summary>
public sealed class PandoraTransformCorridor : Component
{
    /// <summary>Holds what is switched in the corridor.</summary>
    public AvoidPlayer? m_avoidPlayer;

    /// <summary>The exit. The player may be facing away from it.</summary>
    public SceneObject? wayOut;

    /// <summary>Fired when the lights are back on.</summary>
    public EventList onTransformed = new();

    protected override void OnEnable()
    {
        if (m_avoidPlayer.Exists())
            m_avoidPlayer.CallLater(nameof(AvoidPlayer.HitMetalGround), 1);
    }

    public void OnFirstPickup()
    {
        if (m_avoidPlayer is not { } box)
            return;
        Show(true, box.enableOnPickup);
        Show(false, box.disableOnPickup);
        StartRoutine(TransformCorridorRoutine(box));
    }

    private IEnumerator<Wait> TransformCorridorRoutine(AvoidPlayer box)
    {
        box.blocScriptToUse?.SetCanDrop(false);
        box.blocScriptToUse?.LockCanDrop();
        Speak("PickUpPandoraAgain1", 0.1f, interrupts: true);
        yield return Wait.Seconds(3.5f);
        ScreenFade.Begin(0.1f);
        yield return Wait.Seconds(0.1f);
        PlayerControl.Instance?.Take(HeldBy.Darkness);
        yield return Wait.Seconds(0.6f);
        Speak("LightsTurnOff1");
        Transform(box);
        yield return Wait.Seconds(2.3f);
        ScreenFade.End(0.2f);
        Show(true, box.activateFallingGroundsTrigger);
        if (Controls.Instance is { } player)
        {
            if (wayOut.Exists())
                player.place.TurnTo(wayOut.Position);
            player.control.Give(HeldBy.Darkness);
        }
        onTransformed.Fire();
        yield return Wait.Seconds(0.8f);
        box.blocScriptToUse?.UnlockCanDrop();
        box.blocScriptToUse?.SetCanDrop(true);
        Speak("CorridorTransforms1");
    }

    /// <summary>After a death the corridor is already transformed.</summary>
    public void TransformAtOnce()
    {
        if (m_avoidPlayer is not { } box)
            return;
        Transform(box);
        box.IsCaught();
    }

    private static void Transform(AvoidPlayer box)
    {
        Show(true, box.m_scifiCorridor, box.m_endRoom);
        Show(false, box.m_museumDoor, box.m_museumCorridor, box.m_museumLights, box.m_museumCorridorEntryDoor);
        Show(true, box.m_loopRecording);
    }

    private static void Show(bool isThere, params ReadOnlySpan<SceneObject?> things)
    {
        foreach (var thing in things)
        {
            if (thing.Exists())
                thing.SetActive(isThere);
        }
    }

    private static void Speak(string line, float delay = 0, bool interrupts = false) =>
        InGameUIManager.Instance.PlayDialog([line], delay, canRepeat: true, interrupt: interrupts);
}
