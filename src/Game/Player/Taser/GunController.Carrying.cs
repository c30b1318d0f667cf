/*
 * Takes the taser into the hand and out of it, and keeps the player's belongings in step. TakeOut
 * activates the object and then raises it on touch devices or keeps it hidden on others. PutAway
 * clears IsTaserOut at once but lets the object vanish a moment later, and Lose clears HasTaser as
 * well.
 */
namespace Velorn.Game.Player;

/// <summary>The taser in the player's hand: taken out, put away, lost.</summary>
public sealed partial class GunController
{
    /// <summary>The line to the aimed point is drawn.</summary>
    public bool HasLine => laser is { Enabled: true };

    private static PlayerBelongings? Belongings => PlayerBelongings.Instance;

    public void TakeOut()
    {
        // If it was put away less than 0.1 seconds ago, the pending Vanish would switch it off
        // again.
        CancelCalls(nameof(Vanish));
        Enabled = true;
        // Without Belongings the right side isn't evaluated either, so neither flag is set.
        Belongings?.IsTaserOut = Belongings.HasTaser = true;
        // Off and on again, so that it is activated afresh even if it was active before.
        Object.SetActive(false);
        Object.SetActive(true);
        var hud = InGameUIManager.Instance;
        if (DeviceInUse.IsTouch)
        {
            if (currentAmmo > 0)
                CallLater(nameof(ShowLine), 1);
            else
                HideLine();
            ForceAimTaser();
            hud.ShowTaserHideButton();
            hud.SetTaserHideButtonVisual(true);
        }
        else
        {
            // It stays down until the player aims.
            SetAimingTazer(false, false);
            hud.HideTaserHideButton();
            // Has to come after SetAimingTazer, whose Lower schedules a hide in 0.4 seconds: this
            // hides the mesh now and cancels that call.
            ForceHideTaserInstant();
        }
        hud.SetInGameShootVirtualButtonState(true);
    }

    public void PutAway()
    {
        CallLater(nameof(Vanish), 0.1f);
        HideLine();
        Belongings?.IsTaserOut = false;
    }

    /// <summary>For good.</summary>
    public void Lose()
    {
        PutAway();
        Belongings?.HasTaser = false;
    }

    internal void Vanish()
    {
        Object.SetActive(false);
        laserDotT?.SetActive(false);
    }

    internal void ShowLine()
    {
        SetLine(true);
        Belongings?.IsTaserOut = true;
        if (Controls.Instance is not { } player)
            return;
        // Each call starts the 0.05 seconds anew, so StopAutoAimSnapping runs once after the last
        // of several quick calls.
        player.CancelCalls(nameof(Controls.StopAutoAimSnapping));
        player.CallLater(nameof(Controls.StopAutoAimSnapping), 0.05f);
    }

    internal void HideLine() => SetLine(false);

    private void SetLine(bool state)
    {
        laser?.Enabled = state;
        showLaserPoint = state;
    }
}
