namespace Velorn.Game.Devices;

/// <summary>
/// A periodic laser announces itself: before it comes on, a thin line that harms nobody shows where the beam will be, and its eye
/// is bright already.
/// </summary>
public sealed partial class Laser_H_Controller
{
    /// <summary>A shorter off phase is all warning.</summary>
    public const float WarningSeconds = 0.8f;

    /// <summary>So long before it comes on, whoever has stopped in its way is told: its line and its strip may lie out of his view.</summary>
    private const float TellingSeconds = 1.5f;

    /// <summary>The warning's width, as a part of the beam's.</summary>
    private const float ThinLine = 0.4f;

    /// <summary>In the off phase, shortly before its end.</summary>
    private bool warns;
    private float beamWidth;

    public AudioClip? m_laserWarns;

    /// <summary>Only shown during the warning.</summary>
    public SceneObject? m_warningMesh;

    private void StepWarning()
    {
        if (timer > TellingSeconds)
            return;
        Aim();
        if (Controls.Instance is { StandsStill: true } player && player.CanControlCharacter() && CastRay() is { Collider: not null, Object.Tag: "Player" })
            player.guiController?.WarnOf(Harm, player);
        if (timer > WarningSeconds)
            return;
        ShowWarning(true);
        EndBehindPeople();
    }

    private void ShowWarning(bool isShown)
    {
        if (warns == isShown)
            return;
        warns = isShown;
        if (line != null)
        {
            if (isShown)
                beamWidth = line.StartWidth;
            line.StartWidth = line.EndWidth = isShown ? ThinLine * beamWidth : beamWidth;
        }
        ShowLine(isShown);
        m_warningMesh?.SetActive(isShown);
        if (!isShown)
            return;
        m_onMesh?.SetActive(true);
        m_offMesh?.SetActive(false);
        onOffAudioSource?.PlayOnce(m_laserWarns);
    }
}
