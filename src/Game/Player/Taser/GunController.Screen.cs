namespace Velorn.Game.Player;

/// <summary>The small screen on the taser. It opens when the player aims at something that a shot can activate.</summary>
public sealed partial class GunController
{
    /// <summary>The kinds of targets that the screen names.</summary>
    public enum InteractionType
    {
        None, Switch, GroundSwitch, Keypad, Camera, DestructibleWall1, DestructibleWall2, Generator, DestructibleWindow, Mine,
        Pumpkin, Bell,
    }

    private const string OpeningClip = "ShowScreen";

    /// <summary>Seconds of aiming until auto-shoot fires.</summary>
    private const float AutoShootDelay = 0.5f;

    // Texts and icons by kind. Pumpkins and bells are exceptions.
    private static readonly (string Text, string Icon)[] signs = [.. Enum.GetNames<InteractionType>().Select(name =>
        (name == "Pumpkin" ? "Unkown_InteractionType" : name + "_InteractionType", name is "Pumpkin" or "Bell" ? "" : name + "_InteractionIcon"))];

    /// <summary>Inactive while closed. Its clip opens it.</summary>
    public SceneObject? screenObj;
    public ClipPlayer? screenAnimation;
    public Label? tazerScreenText;

    /// <summary>How far from the screen's middle the text stands if there is an icon beside it.</summary>
    public float textBesideIcon;
    public Sprite? tazerScreenIcon;
    public Widget? tazerScreenSprite;
    public LensFlare? gunScreenFlare;

    /// <summary>The taser's glowing renderer, which has one material for each state of the screen.</summary>
    public MeshRenderer? taserMeshRenderer;

    public AudioClip? showScreenSound;
    public AudioClip? hideScreenSound;
    public AudioSource? m_showScreenAudioSource;
    public AudioSource? m_hideScreenAudioSource;

    /// <summary>The screen is open.</summary>
    internal bool showScreen;
    private (InteractionType Type, XmasManager.BellType Bell, string Name) shown;

    private void ShowTarget(SceneObject target)
    {
        if (NamedOnScreen(target) is { } type)
        {
            var bell = target.GetInParents<Bell>()?.type ?? XmasManager.BellType.NONE;
            var name = type == InteractionType.Switch ? target.Get<InterrupteurController>()?.NameToTaser ?? "" : "";
            if (!showScreen || shown != (type, bell, name))
                SetGunScreenText(type, bell, name);
            ShowGunScreen(true, true);
        }
        else if (!LeavesScreen(target))
        {
            ShowGunScreen(false, true);
        }
    }

    /// <summary>These targets leave the screen as it is.</summary>
    private static bool LeavesScreen(SceneObject target) =>
        IsTarget(target) && (target.Name == "Button_Keypad" || target.Parent?.Tag == "Laser");

    private static InteractionType? NamedOnScreen(SceneObject target) =>
        !IsTarget(target) || LeavesScreen(target) ? null
        : target.Tag == "Pumpkin" ? InteractionType.Pumpkin
        : target.Name.Contains("Bell") ? InteractionType.Bell
        : IsBrick(target) ? InteractionType.DestructibleWall1
        : InteractionType.Switch;

    private static bool IsTarget(SceneObject target) =>
        target.Tag == "Interrupteur" && AnswersShots(target)
        || IsCameraBody(target)
        || target.Tag == "Pumpkin" || IsBrick(target)
        || target.Name.Contains("SafetyCollider");

    /// <summary>Not what stands around the opening of a broken wall.</summary>
    private static bool IsBrick(SceneObject target) =>
        target.Tag == "Destructible" || target.Name.Contains("Brick") && target.GetInParents<DestructibleWall>() is not { broken: true };

    private static bool IsCameraBody(SceneObject target) => target.Name == "CameraBody" || target.Parent?.Name == "CameraBody";

    /// <param name="bell">Its colour, which counts more than that it is a bell.</param>
    /// <param name="name">The key of the text for this very target, if it has one of its own.</param>
    public void SetGunScreenText(InteractionType type, XmasManager.BellType bell = XmasManager.BellType.NONE, string name = "")
    {
        shown = (type, bell, name);
        var (text, icon) = signs[(int)type];
        if (name != "")
            text = name;
        if (bell != XmasManager.BellType.NONE)
            text += $"_{bell}";
        if (tazerScreenText != null)
        {
            tazerScreenText.Text = Utils.GetLoc(text);
            tazerScreenText.Object.LocalPosition = new Vector3(icon == "" ? 0 : textBesideIcon, 0, 0);
        }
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
        SetInteractionLaser(true);
        if (OptionsController.autoShoot && !isPreviewTaser && currentlyAimedTarget != lastShootTarget)
            CallLater(!OptionsController.shootsByButton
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
        SetInteractionLaser(false);
    }

    /// <summary>Opens or closes it from its present position.</summary>
    private void MoveScreen(float speed)
    {
        if (screenAnimation?[OpeningClip] is not { } clip)
            return;
        if (isPreviewTaser)
        {
            // The preview may be shown while the game is paused: jump to the clip's end.
            clip.NormalisedTime = speed > 0 ? 1 : 0;
            screenAnimation.Sample(OpeningClip);
            return;
        }
        clip.Speed = speed;
        screenAnimation.Play(OpeningClip);
    }

    public void DeactivateScreenObj() => screenObj?.SetActive(false);
}
