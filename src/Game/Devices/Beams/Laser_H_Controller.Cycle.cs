namespace Velorn.Game.Devices;

/// <summary>Lasers that switch on and off periodically, and rotating mines.</summary>
public sealed partial class Laser_H_Controller
{
    private float timer;
    private bool cycleHasBegun;

    /// <summary>It was never enabled before.</summary>
    private bool firstEnableEver = true;

    /// <summary>Always on.</summary>
    public bool constant;
    public float onDuration = 1;
    public float offDuration = 1;

    /// <summary>Extends the first phase, so that a row of lasers alternates.</summary>
    public float firstTempDelay;

    /// <summary>The first phase is the off phase.</summary>
    public bool firstTempDelayIsOff;

    /// <summary>It is in the off phase.</summary>
    public bool tempOff;

    /// <summary>Rotates the mine.</summary>
    public Rotate? rotateCom;

    private void BeginCycle()
    {
        tempOff = false;
        cycleHasBegun = true;
        if (!constant)
        {
            timer = (firstTempDelayIsOff ? offDuration : onDuration) + (firstEnableEver ? firstTempDelay : 0);
            if (firstTempDelayIsOff)
                TempOff();
        }
        firstEnableEver = false;
    }

    private void EndCycle()
    {
        ShowWarning(false);
        tempOff = cycleHasBegun = false;
        if (firstTempDelay != 0)
            firstEnableEver = true;
    }

    /// <summary>The rest of a frame counts for the next phase, so that rows of lasers stay in step.</summary>
    private void CountPhase()
    {
        timer -= Time.Delta;
        if (timer > 0)
        {
            if (tempOff)
                StepWarning();
            return;
        }
        timer += tempOff ? onDuration : offDuration;
        if (tempOff)
            TempOn();
        else
            TempOff();
    }

    private void TempOn()
    {
        tempOff = false;
        var announced = (beamStart, beamEnd);
        ForgetContact();
        ShowWarning(false);
        ShowLine(true);
        // It stays where it was announced until its ray is cast.
        (beamStart, beamEnd) = announced;
        SetKillZone(true);
        PlayOnSound();
        ShowLook(true);
    }

    private void TempOff()
    {
        tempOff = true;
        CancelCalls(nameof(InactivityTimeout));
        ShowLine(false);
        SetKillZone(false);
        loopAudioSource?.Stop();
        // With short pauses, only the hum is played.
        if (offDuration is > 1 or <= 0)
            onOffAudioSource?.PlayOnce(m_laserOff);
        ShowLook(false);
        HideImpact();
        ForgetContact();
    }

    private void Spin(bool turns)
    {
        if (!isMine || rotateCom == null)
            return;
        if (turns)
            rotateCom.speed = new Vector3(0, Random.Shared.Next(70, 200) * (Random.Shared.Next(2) == 0 ? 1 : -1), 0);
        rotateCom.Enabled = turns;
    }
}
