namespace Velorn.Game.Hud;

/// <summary>The warning and countdown for a player who leaves the allowed area.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject m_containmentObj = null!;
    public Label m_containmentLabel = null!;
    public Label m_containmentTimerLabel = null!;
    public AudioClip? containemntStart;
    public AudioClip? containemntTick;
    public AudioClip? containemntCanceled;
    public AudioClip? containemntTeleport;

    private int shownContainmentTime;

    public bool ContainmentWarningDisplayed { get; private set; }

    public void ShowContainmentWarning(ContainmentBox containmentBox)
    {
        m_containmentLabel.Text = Utils.GetLoc(containmentBox.killPlayer ? "LevelBorder_DeathWarning" : "LevelBorder_Warning");
        m_containmentTimerLabel.Text = $"{containmentBox.delay}";
        m_containmentTimerLabel.Object.SetActive(true);
        m_containmentObj.Appear(0.5f);
        if (!ContainmentWarningDisplayed)
            m_uiAudioSource2.Play(containemntStart);
        ContainmentWarningDisplayed = true;
    }

    /// <param name="newRemainingTime">Seconds, rounded up.</param>
    public void UpdateContainmentTime(int newRemainingTime, bool isFirstUpdate)
    {
        if (newRemainingTime == shownContainmentTime && !isFirstUpdate)
            return;
        shownContainmentTime = newRemainingTime;
        m_containmentTimerLabel.Text = newRemainingTime.ToString();
        if (newRemainingTime <= 0)
        {
            m_containmentTimerLabel.Object.SetActive(false);
            m_uiAudioSource2.Stop();
            m_uiAudioSource.Stop();
            m_uiAudioSource.Play(containemntTeleport);
        }
        else if (!isFirstUpdate)
        {
            m_uiAudioSource.Play(containemntTick);
        }
    }

    public void ContainmentCancelled()
    {
        m_uiAudioSource2.Stop();
        m_uiAudioSource.Play(containemntCanceled);
    }

    public void HideContainmentWarning()
    {
        ContainmentWarningDisplayed = false;
        m_containmentObj.Disappear();
    }
}
