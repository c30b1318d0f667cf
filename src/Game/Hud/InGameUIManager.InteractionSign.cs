namespace Velorn.Game.Hud;

/// <summary>The sign over a usable thing: the key to press, and what it does. It follows the thing on the screen.</summary>
public sealed partial class InGameUIManager
{
    private const string DefaultGlyph = "default";
    private const float HideTime = 0.18f;

    /// <summary>How far above a thing's middle its sign stands.</summary>
    private static readonly Vector3 signOffset = new(0, 0.3f, 0);

    public SceneObject? interactionPanel;
    public Label? interactionLabel;
    public Sprite? interactionSprite;
    public SceneObject? m_interactionObjectToFollow;

    /// <summary>The interface's own sounds.</summary>
    public AudioSource? m_uiAudioSource;
    public AudioClip? interactionAvailableSound;
    public AudioClip? interactionNoLongerAvailableSound;
    public AudioClip? interactionPerformedSound;

    private string interactionSignSpriteName = DefaultGlyph;
    private bool interactionPanelDisplayed;
    private bool isHidingSign;

    private bool SaysDone => interactionPerformedSound != null && m_uiAudioSource?.IsPlayingClip(interactionPerformedSound) == true;

    public void ShowInteractionSign(string _localizedInteractionText, string _spriteName, SceneObject _concernedObject)
    {
        if (interactionPanel == null || Controls.Instance is not { inKinematic: false, inCameraTransition: false, canControl: true } player
            || !player.IsAlive())
            return;
        CancelCalls(nameof(EndInteractionSign));
        isHidingSign = false;
        interactionPanelDisplayed = true;
        m_interactionObjectToFollow = _concernedObject;
        interactionSignSpriteName = _spriteName;
        interactionLabel?.Text = _localizedInteractionText;
        RefreshInteractionSign();
        interactionPanel.SetActive(true);
        interactionPanel.LocalScale = Vector3.Zero;
        interactionPanel.TweenScale(Vector3.One, HideTime).Eased(Ease.Out);
        PlaceInteractionSign();
        if (!SaysDone)
            m_uiAudioSource?.Play(interactionAvailableSound);
    }

    public void HideInteractionSign(bool instant, bool forceSoundState, bool interactionPerformed)
    {
        var wasSilenced = SaysDone;
        if (interactionPerformed)
            m_uiAudioSource?.Play(interactionPerformedSound);
        CancelCalls(nameof(EndInteractionSign));
        if (instant || !interactionPanelDisplayed || interactionPanel == null)
        {
            EndInteractionSign();
            return;
        }
        isHidingSign = true;
        interactionPanel.TweenScale(Vector3.Zero, HideTime).Eased(Ease.In);
        if (forceSoundState && !wasSilenced)
            m_uiAudioSource?.Play(interactionNoLongerAvailableSound);
        CallLater(nameof(EndInteractionSign), HideTime);
    }

    public bool HasInteractionObjectHovered() => m_interactionObjectToFollow.Exists();

    /// <summary>Hides the sign if it stands over that thing.</summary>
    public static void HideSignOf(SceneObject thing)
    {
        if (instance.Exists() && instance.m_interactionObjectToFollow == thing)
            instance.HideInteractionSign(false, true, false);
    }

    /// <summary>Draws the key of the device in use.</summary>
    public void RefreshInteractionSign()
    {
        if (interactionSprite == null)
            return;
        var hub = InputActionsSingleton.Instance;
        interactionSprite.Name = interactionSignSpriteName == DefaultGlyph
            ? InputActionsSingleton.GetSpriteNameForHandle(
                hub.GetHandleForAction(hub.playerActions.Interact, true, true, false, true, false))
            : interactionSignSpriteName;
    }

    private void PlaceInteractionSign()
    {
        if (!interactionPanelDisplayed || !m_interactionObjectToFollow.Exists() || interactionPanel == null
            || Controls.Instance is not { } player)
            return;
        var place = player.envCamera.WorldToScreen(m_interactionObjectToFollow.Position + signOffset);
        if (place.Z >= 0)
            interactionPanel.Position = Object.GetInChildren<InterfaceCamera>()!.ScreenToPage(new Vector2(place.X, place.Y));
        else if (!isHidingSign)
            HideInteractionSign(false, true, false);
    }

    private void EndInteractionSign()
    {
        isHidingSign = interactionPanelDisplayed = false;
        interactionPanel?.SetActive(false);
        m_interactionObjectToFollow = null;
    }
}
