namespace Velorn.Game.Gadgets;

/// <summary>The bells.</summary>
public sealed partial class XmasManager
{
    private const float FarthestBell = 80;

    /// <summary>The cosine of the angle from the crosshair within which a bell can be meant.</summary>
    private const float Beside = 0.98f;

    /// <summary>So much closer to the crosshair a bell of the row that was begun seems to the hand.</summary>
    private const float RowCounts = 0.006f;

    /// <summary>The colour of a bell.</summary>
    public enum BellType { NONE, GREEN, RED }

    /// <summary>The colour of the current row of bells.</summary>
    public BellType activeBellType;

    public List<InterrupteurController> redBells = [];
    public List<InterrupteurController> greenBells = [];

    /// <summary>The number of bells needed to win, and of those rung.</summary>
    public int bellWinGoal = 10;
    public int correctBellsCount;

    /// <summary>The most bells in one row of this round.</summary>
    private int longestRow;

    /// <summary>The bell rung last was of another colour than those before it.</summary>
    public bool hasBrokenRow;

    /// <summary>Seconds after a bell for which the hand takes no other, unless he has turned to it.</summary>
    private const float AfterBell = 0.6f;

    private Bell? aimedAt;
    private float lastBell = -AfterBell;
    private Vector3 viewOfLastBell;

    /// <summary>The bell in the middle of the picture answers: one sees whether it is the one that is meant.</summary>
    private void LightAimedBell()
    {
        Bell? found = null;
        var hand = ActivableController.Instance;
        if (Controls.Instance is { } player && player.health.IsAlive)
        {
            var eye = player.view.Camera.Object;
            found = FindAlong(eye, eye.Forward, out var distance);
            // Beside all bells, the nearest one to the crosshair is the one that the hand would ring.
            var meant = found ?? FindBeside(eye, out distance);
            // The one he aimed at is gone. A press that was still for it must not ring the one beside or behind it.
            if (Time.SinceLevelLoad < lastBell + AfterBell && Vector3.Dot(eye.Forward, viewOfLastBell) > Beside)
                distance = float.PositiveInfinity;
            hand?.AimAt(meant?.Get<InterrupteurController>(), distance);
        }
        if (found == null && hand?.GetActiveSwitchScript() is { activationIcon: true } near)
            found = near.Get<Bell>();
        if (found == aimedAt)
            return;
        if (aimedAt.Exists())
            aimedAt.LightUp(false);
        aimedAt = found;
        found?.LightUp(true);
    }

    /// <summary>
    /// Where a shot goes: past all bells, to the one that glows beside the crosshair, as the hand would ring it too. Nobody is
    /// helped to ring the one that costs him his row.
    /// </summary>
    internal Vector3 WayOfShot(SceneObject eye)
    {
        if (!aimedAt.Exists() || !aimedAt.Object.Active || BreaksRow(aimedAt) || FindAlong(eye, eye.Forward, out _) != null)
            return eye.Forward;
        var way = Vector3.Normalize(aimedAt.Object.Position - eye.Position);
        return FindAlong(eye, way, out _) == aimedAt ? way : eye.Forward;
    }

    private Bell? FindAlong(SceneObject eye, Vector3 way, out float distance)
    {
        var isHit = World.Physics.RayCast(eye.Position, way, FarthestBell, out var hit, GameLayers.Shot, hitTriggers: false);
        distance = hit.Distance;
        return isHit ? hit.Object.GetInParents<Bell>() : null;
    }

    private Bell? FindBeside(SceneObject eye, out float distance)
    {
        float Closeness(Bell bell) => Vector3.Dot(Vector3.Normalize(bell.Object.Position - eye.Position), eye.Forward);
        var bell = World.All<Bell>().Where(one => Closeness(one) > Beside && Sees(eye, one)).MaxBy(one => Closeness(one) + (BreaksRow(one) ? 0 : RowCounts));
        distance = bell == null ? 0 : Vector3.Distance(eye.Position, bell.Object.Position);
        return bell;
    }

    /// <summary>Whether a bell is of another colour than the row that was begun.</summary>
    public bool BreaksRow(Bell bell) => activeBellType != BellType.NONE && bell.type != activeBellType;

    public void InitBells()
    {
        redBells = [];
        greenBells = [];
        foreach (var bell in World.All<Bell>(includeInactive: true))
        {
            if (bell.Get<InterrupteurController>() is not { } button)
                continue;
            if (bell.type == BellType.NONE)
                Log.Error("Bell not configured: " + button.Object.Name);
            else
                (bell.type == BellType.GREEN ? greenBells : redBells).Add(button);
        }
    }

    /// <summary>Restores all bells except the one that starts a new row.</summary>
    public void ResetBells(BellType _newBellType, InterrupteurController? _switch)
    {
        foreach (var bell in (IEnumerable<InterrupteurController>)[.. redBells, .. greenBells])
        {
            if (!bell.Exists() || !bell.activated || bell == _switch)
                continue;
            bell.DeactivateSwitch();
            bell.IsNowUsable();
            bell.Object.SetActive(true);
        }
        (activeBellType, correctBellsCount) = _newBellType != BellType.NONE && _switch != null ? (_newBellType, 1) : (BellType.NONE, 0);
    }

    public void OnBellActivated(InterrupteurController _switch, Bell _bell)
    {
        (lastBell, viewOfLastBell) = (Time.SinceLevelLoad, PlayerView.Instance?.Camera.Object.Forward ?? default);
        if (activeBellType == BellType.NONE)
            activeBellType = _bell.type;
        if (_bell.type == activeBellType)
            OnCorrectBell();
        else
            OnWrongBell(_bell.type, _switch);
    }

    public void OnCorrectBell()
    {
        correctBellsCount++;
        longestRow = Math.Max(longestRow, correctBellsCount);
        hasBrokenRow = false;
        ShowScore(1);
        m_audio1?.Stop();
        m_audio1?.Play(m_correctBellSound);
        if (correctBellsCount < bellWinGoal || Controls.Instance is not { } player || !player.health.IsAlive)
            return;
        player.control.Take(HeldBy.Scene);
        player.Enabled = false;
        Win();
    }

    public void OnWrongBell(BellType _rangBell, InterrupteurController _switch)
    {
        ResetBells(_rangBell, _switch);
        hasBrokenRow = true;
        m_audio1?.Stop();
        m_audio1?.Play(m_wrongBellSound);
        ShowScore(1);
    }
}
