namespace Velorn.Game.Hud;

/// <summary>The sign over a usable thing: the key to press, and what it does. It follows the thing on the screen.</summary>
public sealed partial class InGameUIManager
{
    private const string DefaultGlyph = "default";
    private const float HideTime = 0.18f;

    /// <summary>How far the sign reaches below its middle, and how high that may stand, in parts of the screen's height.</summary>
    private const float SignBelowMiddle = 0.065f, HighestSign = 0.86f;

    /// <summary>From a thing's middle to its sign.</summary>
    public Vector3 terminalOffset = new(0, 0.5f, 0);
    public Vector3 switchOffset = new(0, 0.3f, 0);
    public Vector3 flowerOffset = new(0, 0.75f, 0);
    public Vector3 powerCoreOffset = new(0, 0.35f, 0);
    public Vector3 tabletOffset = new(0, 0.25f, 0);
    public Vector3 blocOffset = new(0, 0.35f, 0);

    public SceneObject interactionPanel = null!;
    public Label interactionLabel = null!;
    public Sprite interactionSprite = null!;
    public AudioClip? interactionAvailableSound;
    public AudioClip? interactionNoLongerAvailableSound;
    public AudioClip? interactionPerformedSound;

    /// <summary>The thing that the sign belongs to.</summary>
    public SceneObject? m_interactionObjectToFollow;

    private string interactionSignSpriteName = DefaultGlyph;
    private bool interactionPanelDisplayed;
    private bool isHidingSign;

    /// <summary>Kept, as the sign goes whenever one turns away.</summary>
    [NotCopied] private Action? endInteractionSign;

    /// <summary>The answer to a press is not drowned out by the next offer.</summary>
    private bool SaysDone => interactionPerformedSound != null && m_uiAudioSource.IsPlayingClip(interactionPerformedSound);

    /// <param name="_spriteName">"default" shows the key for using things.</param>
    public void ShowInteractionSign(string _localizedInteractionText, string _spriteName, SceneObject _concernedObject)
    {
        if (Controls.Instance is not { inKinematic: false, inCameraTransition: false, canControl: true } player || !player.IsAlive())
            return;
        isHidingSign = false;
        interactionPanelDisplayed = true;
        m_interactionObjectToFollow = _concernedObject;
        interactionLabel.Text = _localizedInteractionText;
        // Whoever changes the device or its keys has the sign drawn anew.
        if (interactionSignSpriteName != _spriteName)
        {
            interactionSignSpriteName = _spriteName;
            RefreshInteractionSign();
        }
        interactionPanel.Disappear(0);
        interactionPanel.Appear(HideTime);
        interactionPanel.LocalScale = Vector3.Zero;
        interactionPanel.TweenScale(Vector3.One, HideTime).Eased(Ease.Out);
        PlaceInteractionSign();
        if (!SaysDone)
            m_uiAudioSource.Play(interactionAvailableSound);
    }

    public void HideInteractionSign(bool _instant, bool _forceSoundState, bool _interactionPerformed)
    {
        var isSilent = SaysDone || !_forceSoundState;
        if (_interactionPerformed)
            m_uiAudioSource.Play(interactionPerformedSound);
        if (_instant || !interactionPanelDisplayed)
        {
            EndInteractionSign();
            return;
        }
        isHidingSign = true;
        // What was used goes out towards the player, what is only left draws back.
        interactionPanel.TweenScale(new Vector3(_interactionPerformed ? 1.25f : 0.6f), HideTime);
        interactionPanel.TweenAlpha(0, HideTime).Then(endInteractionSign ??= EndInteractionSign);
        if (!isSilent)
            m_uiAudioSource.Play(interactionNoLongerAvailableSound);
    }

    public bool HasInteractionObjectHovered() => m_interactionObjectToFollow.Exists();

    public SceneObject? GetCurrentInteractionObject() => m_interactionObjectToFollow;

    /// <summary>Hides the sign if it stands over that thing.</summary>
    public static void HideSignOf(SceneObject thing)
    {
        if (instance.Exists() && instance.m_interactionObjectToFollow == thing)
            instance.HideInteractionSign(false, true, false);
    }

    /// <summary>Draws the key of the device in use.</summary>
    public void RefreshInteractionSign() => interactionSprite.Name = interactionSignSpriteName == DefaultGlyph
        ? MenuController.GetSpriteNameForInteraction()
        : interactionSignSpriteName;

    public Vector3 GetInteractionSignOffset() => m_interactionObjectToFollow switch
    {
        null => default,
        { Name: var name } when name.Contains("Computer") => terminalOffset,
        var thing when thing.Get<FlowerController>() != null => flowerOffset,
        var thing when thing.Get<InterrupteurController>() != null => switchOffset,
        var thing when thing.Get<BlocScript>() is { } bloc =>
            bloc.isPowerCore ? powerCoreOffset : bloc.isTablet ? tabletOffset : blocOffset,
        _ => default,
    };

    private void PlaceInteractionSign()
    {
        if (!interactionPanelDisplayed || !m_interactionObjectToFollow.Exists() || Controls.Instance is not { } player)
            return;
        var place = player.envCamera.WorldToScreen(m_interactionObjectToFollow.Position + GetInteractionSignOffset());
        if (place.Z >= 0)
            interactionPanel.Position = m_inGameUICamera.ScreenToPage(AboveThing(player.envCamera, new Vector2(place.X, place.Y)));
        else if (!isHidingSign)
            HideInteractionSign(false, true, false);
    }

    /// <summary>From near a thing is large on the screen: the sign stands over its upper edge, as long as that is seen.</summary>
    private Vector2 AboveThing(Camera eye, Vector2 usual)
    {
        if (m_interactionObjectToFollow!.Get<Collider>() is not { IsTrigger: false, Bounds: var thing })
            return usual;
        var edge = usual.Y;
        for (var corner = 0; corner < 4; corner++)
        {
            var top = new Vector3((corner & 1) == 0 ? thing.Min.X : thing.Max.X, thing.Max.Y, (corner & 2) == 0 ? thing.Min.Z : thing.Max.Z);
            var seen = eye.WorldToScreen(top);
            if (seen.Z > 0)
                edge = MathF.Max(edge, seen.Y + SignBelowMiddle * World.Display.Height);
        }
        return usual with { Y = MathF.Min(edge, MathF.Max(usual.Y, HighestSign * World.Display.Height)) };
    }

    private void EndInteractionSign()
    {
        isHidingSign = interactionPanelDisplayed = false;
        interactionPanel.Disappear(0);
        m_interactionObjectToFollow = null;
    }
}
