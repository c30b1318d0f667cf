namespace Velorn.Game.Player;

/// <summary>The clip, and the ammunition bar on the taser.</summary>
public sealed partial class GunController
{
    /// <summary>Below this part of a clip, the bar shows that it is low: two of six shots.</summary>
    private const float Few = 0.36f;

    public float defaultMaxAmmo = 6;
    public float maxAmmo = 6;
    public float currentAmmo;
    public ProgressBar? ammoIndicatorSlider;
    public Widget? ammoIndicatorBack;

    /// <summary>The bar's colours: normal (which follows the taser's colour), low, and empty.</summary>
    public Colour defaultAmmoColor = Colour.White;
    public Colour lowAmmorColor = new(1, 0.55f, 0.15f);
    public Colour noAmmorColor = new(1, 0.2f, 0.15f);

    /// <summary>In the first lesson, shots are free until the switch was hit.</summary>
    internal bool m_tutorialMode;

    public bool CurrentClipIsFull() => currentAmmo >= maxAmmo;

    public bool CurrentClipIsEmpty() => currentAmmo <= 0;

    public bool GetTutorialModeState() => m_tutorialMode;

    public void SetAmmos(int newAmmo, int newAmmoMax)
    {
        (currentAmmo, maxAmmo) = (newAmmo, newAmmoMax);
        ShowAmmoBar();
    }

    public void AddAmmo(float amount)
    {
        currentAmmo = MathF.Min(maxAmmo, MathF.Max(currentAmmo, 0) + amount);
        ShowAmmoBar();
        if (currentAmmo > 0 && m_isAiming)
            Instance?.ShowLine();
    }

    public void SetTutorialMode(bool state)
    {
        if (m_tutorialMode && !state)
        {
            CancelCalls(nameof(ShowLaserNow));
            Instance?.HideLine();
            Instance?.CancelCalls(nameof(ShowLine));
            ShowGunScreen(false, true);
        }
        m_tutorialMode = state;
        if (state)
            currentAmmo = 1;
        ShowAmmoBar();
    }

    private void UseUpShot()
    {
        if (!m_tutorialMode)
            currentAmmo--;
        ShowAmmoBar();
        if (currentAmmo == 1 && !m_tutorialMode)
            InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.LastShot, InGameUIManager.NotificationColor.Orange, 0, 1.5f);
        if (currentAmmo > 0)
            return;
        // Whoever fires it at once still has the notice before him.
        InGameUIManager.Instance.notices.Withdraw(InGameUIManager.NotificationType.LastShot);
        showLaserPoint = false;
        onNoAmmo.Fire();
    }

    private void ShowAmmoBar()
    {
        if (ammoIndicatorSlider == null)
            return;
        ammoIndicatorSlider.Value = (isPreviewTaser ? maxAmmo - 1 : currentAmmo) / maxAmmo;
        UpdateAmmoSliderColor();
    }

    public void UpdateAmmoSliderColor()
    {
        if (ammoIndicatorSlider == null)
            return;
        var colour = isPreviewTaser || currentAmmo / maxAmmo > Few ? defaultAmmoColor : currentAmmo <= 0 ? noAmmorColor : lowAmmorColor;
        if (ammoIndicatorSlider.Foreground is { } bar)
            bar.Colour = colour;
        if (ammoIndicatorBack != null)
            ammoIndicatorBack.Colour = (colour * 0.12f).WithAlpha(1);
    }
}
