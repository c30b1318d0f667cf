/*
 * Heals the living player in timed steps between StartHeal and StopHeal, and counts what was given
 * against a limited supply. HealRoutine makes the steps and has UpdateVisual show each new count
 * through the signs and the light's range. At the full count UpdateVisual clears canHeal and calls
 * StopHeal itself, so the healing ends from within. After that StartHeal does nothing until Refill
 * resets the count, and Refill alone doesn't start the healing again.
 */
namespace Velorn.Game.Gadgets;

/// <summary>A zone that heals the player until its supply is used up.</summary>
public sealed class HealArea : Component
{
    /// <summary>Seconds by which each step comes later than <see cref="healInterval"/> says.</summary>
    private const float Pause = 0.0166f;

    public SceneObject? halfStatusObj;
    public SceneObject? emptyStatusObj;

    /// <summary>Shows that there is something left to give.</summary>
    public SceneObject? lastStatusObj;

    /// <summary>Shown when it is nearly used up, and when it is.</summary>
    public SceneObject? warningObj;
    public SceneObject? spentObj;
    public ParticleSystem? vfx;
    public Light? light;
    public float lightInitalRange = 2;

    /// <summary>Health for each step.</summary>
    public int healValue = 3;
    public float healInterval = 0.1f;
    public int maxHealthToGive = 60;
    public int currentHealthGiven;
    public bool canHeal = true;

    /// <summary>
    /// Set only while healing runs: it keeps a second StartHeal from doubling the steps, and
    /// StopHeal from restarting the cold damage when nothing was healing.
    /// </summary>
    [NotCopied] private Routine? currentHealRoutine;

    protected override void OnStart()
    {
        if (light == null)
            return;
        // The light's own range replaces the field's value. Later ranges are parts of this one, so
        // reductions don't pile up.
        lightInitalRange = light.Range;
        light.Enabled = false;
        vfx?.Stop();
    }

    public void StartHeal()
    {
        if (currentHealRoutine != null || !canHeal)
            return;
        currentHealRoutine = StartRoutine(HealRoutine());
        XmasManager.Instance?.StopColdDamage();
    }

    public void StopHeal()
    {
        if (currentHealRoutine == null)
            return;
        StopRoutine(currentHealRoutine);
        currentHealRoutine = null;
        XmasManager.Instance?.StartColdDamage();
        vfx?.Stop();
        if (light != null)
            light.Enabled = false;
    }

    /// <summary>It has everything to give again.</summary>
    public void Refill()
    {
        currentHealthGiven = 0;
        canHeal = true;
        foreach (var sign in (ReadOnlySpan<SceneObject?>)[halfStatusObj, emptyStatusObj, lastStatusObj])
            sign?.SetActive(true);
        warningObj?.SetActive(false);
        spentObj?.SetActive(false);
        SetRange(1);
    }

    private IEnumerator<Wait> HealRoutine()
    {
        if (IsPlayerHurt)
        {
            GUIController.Instance?.SetHurtImage("Heal");
            GUIController.Instance?.ShowHurtImage();
        }
        vfx?.Play();
        if (light != null)
            light.Enabled = true;
        var next = Time.Now;
        while (true)
        {
            if (PlayerHealth.Instance is { } health && health.IsAlive)
            {
                health.HealLittle(healValue);
                // Checked after the heal: a step that leaves him at full health takes nothing from
                // the supply.
                if (IsPlayerHurt)
                {
                    currentHealthGiven += healValue;
                    UpdateVisual();
                }
                // Counted from when it was due: it heals as quickly on every display.
                next += healInterval + Pause;
                yield return Wait.Seconds(next - Time.Now);
            }
            else
            {
                yield return Wait.NextFrame;
                // The due time moves along while there is no living player, so missed steps aren't
                // made up in a burst afterwards.
                next = Time.Now;
            }
        }
    }

    private static bool IsPlayerHurt => PlayerHealth.Instance is { } health && health.Whole < health.Full;

    /// <summary>
    /// The stages aren't exclusive: a later one overrides the range set by an earlier one. With 3
    /// for each step and 60 in all, they come at 30, 48 and 60, after 10, 16 and 20 counted steps.
    /// </summary>
    private void UpdateVisual()
    {
        var given = currentHealthGiven / (float)maxHealthToGive;
        if (given >= 0.5f)
        {
            halfStatusObj?.SetActive(false);
            SetRange(0.7f);
        }
        if (given >= 0.8f)
        {
            emptyStatusObj?.SetActive(false);
            warningObj?.SetActive(true);
            SetRange(0.4f);
        }
        if (given < 1)
            return;
        lastStatusObj?.SetActive(false);
        warningObj?.SetActive(false);
        spentObj?.SetActive(true);
        SetRange(0);
        canHeal = false;
        StopHeal();
    }

    private void SetRange(float part)
    {
        if (light != null)
            light.Range = lightInitalRange * part;
    }
}
