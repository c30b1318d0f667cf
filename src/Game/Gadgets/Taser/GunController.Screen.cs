namespace Velorn.Game.Gadgets;

/// <summary>The small screen on the taser, which unfolds when the sight rests on something that a shot works.</summary>
public sealed partial class GunController
{
    /// <summary>What the screen names.</summary>
    public enum InteractionType
    {
        None, Switch, GroundSwitch, Keypad, Camera, DestructibleWall1, DestructibleWall2, Generator, DestructibleWindow, Mine,
        Pumpkin, Bell,
    }

    private const string OpeningClip = "ShowScreen";

    /// <summary>Seconds from a new target to the shot that the option fires by itself.</summary>
    private const float AutoShootDelay = 0.5f;

    // A pumpkin is a riddle, and a bell needs no picture.
    private static readonly (string Text, string Icon)[] signs = [.. Enum.GetNames<InteractionType>().Select(name =>
        (name == "Pumpkin" ? "Unkown_InteractionType" : name + "_InteractionType", name is "Pumpkin" or "Bell" ? "" : name + "_InteractionIcon"))];

    /// <summary>The screen, inactive while folded away; its clip unfolds it.</summary>
    public SceneObject? screenObj;
    public ClipPlayer? screenAnimation;
    public Label? tazerScreenText;
    public Sprite? tazerScreenIcon;
    public Widget? tazerScreenSprite;
    public LensFlare? gunScreenFlare;

    /// <summary>What glows on the taser: one material with the screen closed, the other with it open.</summary>
    public MeshRenderer? taserMeshRenderer;

    public AudioClip? showScreenSound;
    public AudioClip? hideScreenSound;
    public AudioSource? m_showScreenAudioSource;
    public AudioSource? m_hideScreenAudioSource;

    /// <summary>The screen is open.</summary>
    internal bool showScreen;
    private InteractionType shownType;

    private void ShowTarget(SceneObject target)
    {
        if (NamedOnScreen(target) is { } type)
        {
            if (!showScreen || type != shownType)
                SetGunScreenText(type);
            ShowGunScreen(true, true);
        }
        else if (!LeavesScreen(target))
        {
            ShowGunScreen(false, true);
        }
    }

    /// <summary>Keypads and the switches of lasers neither open the screen nor close it.</summary>
    private static bool LeavesScreen(SceneObject target) =>
        IsTarget(target) && (target.Name == "Button_Keypad" || target.Parent?.Tag == "Laser");

    private static InteractionType? NamedOnScreen(SceneObject target) =>
        !IsTarget(target) || LeavesScreen(target) ? null
        : target.Tag == "Pumpkin" ? InteractionType.Pumpkin
        : target.Name.Contains("Bell") ? InteractionType.Bell
        : InteractionType.Switch;

    private static bool IsTarget(SceneObject target) =>
        target.Tag == "Interrupteur" && AnswersShots(target)
        || IsCameraBody(target)
        || target.Tag is "Destructible" or "Pumpkin"
        || target.Name.Contains("Brick") || target.Name.Contains("SafetyCollider");

    private static bool IsCameraBody(SceneObject target) => target.Name == "CameraBody" || target.Parent?.Name == "CameraBody";

    public void SetGunScreenText(InteractionType type)
    {
        shownType = type;
        var (text, icon) = signs[(int)type];
        if (tazerScreenText != null)
            tazerScreenText.Text = Utils.GetLoc(text);
        if (tazerScreenIcon != null)
            tazerScreenIcon.Name = icon;
    }

    public void ShowGunScreen(bool newScreeState, bool playSound)
    {
        var opens = newScreeState && (m_isAiming || isPreviewTaser);
        if (opens && !showScreen)
            OpenScreen(playSound);
        else if (!opens && showScreen)
            CloseScreen(playSound);
        if (gunScreenFlare != null)
            gunScreenFlare.Enabled = showScreen;
    }

    private void OpenScreen(bool playSound)
    {
        CancelCalls(nameof(FingerHit));
        CancelCalls(nameof(DeactivateScreenObj));
        showScreen = true;
        screenObj?.SetActive(true);
        MoveScreen(1);
        if (taserMeshRenderer != null && props2 != null)
            taserMeshRenderer.Material = props2;
        if (playSound)
        {
            m_showScreenAudioSource?.Play(showScreenSound);
            if (!isPreviewTaser)
                Utils.instance?.RumbleSequence(0.1f, 150, 120, 0.1f, 0.2f, 0, 0);
        }
        ColourScreen();
        SetInteractionLaser(true, false, false);
        if (OptionsController.autoShoot && !isPreviewTaser && currentlyAimedTarget != lastShootTarget)
            CallLater(MenuController.SelectedTaserControlType == MenuController.TaserControlType.TAP
                ? nameof(FingerHit) : nameof(ShootVirtualButtonPressed), AutoShootDelay);
    }

    private void CloseScreen(bool playSound)
    {
        CancelCalls(nameof(FingerHit));
        CancelCalls(nameof(ShootVirtualButtonPressed));
        showScreen = false;
        MoveScreen(-1);
        if (taserMeshRenderer != null && props1 != null)
            taserMeshRenderer.Material = props1;
        if (isPreviewTaser)
            DeactivateScreenObj();
        else
            CallLater(nameof(DeactivateScreenObj), screenAnimation?[OpeningClip]?.Length ?? 0);
        if (playSound)
            m_hideScreenAudioSource?.Play(hideScreenSound);
        SetInteractionLaser(false, false, false);
    }

    /// <summary>Unfolds it or folds it away, from wherever it is.</summary>
    private void MoveScreen(float speed)
    {
        if (screenAnimation?[OpeningClip] is not { } clip)
            return;
        if (isPreviewTaser)
        {
            // It stands on a page, where the game's time may stand still.
            clip.NormalisedTime = speed > 0 ? 1 : 0;
            screenAnimation.Sample(OpeningClip);
            return;
        }
        clip.Speed = speed;
        screenAnimation.Play(OpeningClip);
    }

    public void DeactivateScreenObj() => screenObj?.SetActive(false);
}
