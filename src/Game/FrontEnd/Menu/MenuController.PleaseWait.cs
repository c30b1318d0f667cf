/*
 * Shows and fades the overlay; PleaseWaitDisplayed keeps OnFrame from handling pause and menu keys
 * meanwhile. Showing and hiding both stop the previous hide routine first.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>The "please wait" overlay, which blocks the interface.</summary>
public sealed partial class MenuController
{
    public static bool PleaseWaitDisplayed;

    public SceneObject m_pleaseWait = null!;

    private Routine? m_currentPleaseWaitHideRoutine;

    public void ShowPleaseWait(string key, bool instant)
    {
        // A hide still waiting from before would otherwise take the new message away.
        StopRoutine(m_currentPleaseWaitHideRoutine);
        PleaseWaitDisplayed = true;
        m_pleaseWait.FindChild("Text")!.Get<Label>()!.Text = Utils.GetLoc(key);
        m_pleaseWait.Appear(instant ? 0 : 0.2f);
    }

    public void HidePleaseWait(float delay)
    {
        StopRoutine(m_currentPleaseWaitHideRoutine);
        m_currentPleaseWaitHideRoutine = StartRoutine(FadePleaseWait(delay));
    }

    public void TimeoutPleaseWait()
    {
        if (PleaseWaitDisplayed)
            HidePleaseWait(0);
    }

    private IEnumerator<Wait> FadePleaseWait(float delay)
    {
        const float fade = 0.3f;
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        m_pleaseWait.Disappear(fade);
        yield return Wait.RealSeconds(fade);
        // Cleared only after the fade, so a delay of 2 blocks those keys for about 2.3 real
        // seconds.
        PleaseWaitDisplayed = false;
    }
}
