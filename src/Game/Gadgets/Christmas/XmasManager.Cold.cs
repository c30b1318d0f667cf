namespace Velorn.Game.Gadgets;

/// <summary>The cold, which damages the player away from fires.</summary>
public sealed partial class XmasManager
{
    public int damageValue = 1;

    /// <summary>Seconds between two damages. Without a fire he lasts a hundred: somebody new needs one fire, and who knows the way none.</summary>
    public float damageDelay = 1;

    /// <summary>Seconds after which he has read the title, and it is gone.</summary>
    private const float TitleTime = 8;

    private Routine? coldDamageRoutine;
    private bool hasToldOfFires;

    public bool IsFreezing => coldDamageRoutine != null;

    public void StartColdDamage() => coldDamageRoutine ??= StartRoutine(Freeze());

    public void StopColdDamage()
    {
        StopRoutine(coldDamageRoutine);
        coldDamageRoutine = null;
    }

    private IEnumerator<Wait> Freeze()
    {
        while (Time.SinceLevelLoad < TitleTime)
            yield return Wait.NextFrame;
        if (!hasToldOfFires)
            InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.XmasCold,
                InGameUIManager.NotificationColor.Orange, 0, 5, ignoreTimeScale: true);
        hasToldOfFires = true;
        while (true)
        {
            if (PlayerHealth.Instance is { } health && health.IsAlive)
            {
                health.Damage(damageValue, true, false);
                yield return Wait.Seconds(damageDelay);
            }
            yield return Wait.NextFrame;
        }
    }
}
