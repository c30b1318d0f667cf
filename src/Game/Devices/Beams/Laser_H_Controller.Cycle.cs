namespace Velorn.Game.Devices;

/// <summary>Lasers that go on and off by themselves, and mines, which turn.</summary>
public sealed partial class Laser_H_Controller
{
    private float timer;
    private bool cycleHasBegun;

    /// <summary>The next time it is switched on is the first.</summary>
    private bool firstEnableEver = true;

    /// <summary>Does not go on and off by itself.</summary>
    public bool constant;
    public float onDuration = 1;
    public float offDuration = 1;

    /// <summary>Makes the first phase longer, so that the lasers of a row take turns.</summary>
    public float firstTempDelay;

    /// <summary>Begins with the off phase.</summary>
    public bool firstTempDelayIsOff;

    /// <summary>In the off phase now.</summary>
    public bool tempOff;

    /// <summary>Turns a mine.</summary>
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
        tempOff = cycleHasBegun = false;
        if (firstTempDelay != 0)
            firstEnableEver = true;
    }

    /// <summary>What a frame took too long of one phase, the next one lacks: rows of lasers stay in step.</summary>
    private void CountPhase()
    {
        timer -= Time.Delta;
        if (timer > 0)
            return;
        timer += tempOff ? onDuration : offDuration;
        if (tempOff)
            TempOn();
        else
            TempOff();
    }

    private void TempOn()
    {
        tempOff = false;
        ForgetContact();
        ShowLine(true);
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
        // Of short pauses one hears only the hum.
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
