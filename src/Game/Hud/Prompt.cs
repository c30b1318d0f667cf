namespace Velorn.Game.Hud;

/// <summary>The prompt at a usable thing: the key to press, and what it does. It follows the thing on the screen.</summary>
public sealed class Prompt(InGameUIManager hud)
{
    private const string UsualKey = "default";
    private const float HideTime = 0.18f;

    /// <summary>Room for a line of text beside it, in units.</summary>
    private const float RoomAside = 400;

    public SceneObject panel = null!;
    public Label label = null!;
    public Sprite key = null!;
    public AudioClip? availableSound, goneSound, doneSound;

    private readonly PromptPlace place = new(hud);
    private string keyName = UsualKey;
    private bool isShown, isHiding;

    /// <summary>Cached, because it is hidden often.</summary>
    private Action? end;

    /// <summary>What it belongs to.</summary>
    public SceneObject? Thing { get; private set; }

    /// <summary>The sound for a new prompt must not interrupt the one for a performed action.</summary>
    private bool SaysDone => doneSound != null && hud.m_uiAudioSource.IsPlayingClip(doneSound);

    /// <param name="sprite">"default" for the "use" key.</param>
    public void Show(string text, string sprite, SceneObject thing)
    {
        if (Controls.Instance is not { control.IsWatching: false, control.MayAct: true } player || !player.health.IsAlive)
            return;
        isHiding = false;
        isShown = true;
        Thing = thing;
        label.Text = text;
        (label.Colour, label.Shadow) = hud.whitePlace.Exists() ? (Theme.Ink, 0) : (Theme.Cyan, HudTemplate.Haze);
        // Changes of the device or its bindings refresh the key separately.
        if (keyName != sprite)
        {
            keyName = sprite;
            RefreshKey();
        }
        panel.Disappear(0);
        panel.Appear(HideTime);
        panel.LocalScale = Vector3.Zero;
        panel.TweenScale(Vector3.One, HideTime).Eased(Ease.Out);
        Follow();
        if (!SaysDone && panel.Active)
            hud.m_uiAudioSource.Play(availableSound);
    }

    /// <param name="hasSound">Tells that the thing is out of reach again.</param>
    /// <param name="isDone">It was used.</param>
    public void Hide(bool atOnce = false, bool hasSound = false, bool isDone = false)
    {
        var isSilent = SaysDone || !hasSound;
        if (isDone)
            hud.m_uiAudioSource.Play(doneSound);
        if (atOnce || !isShown || !panel.Active)
        {
            End();
            return;
        }
        isHiding = true;
        // After a use it grows away, otherwise it shrinks.
        panel.TweenScale(new Vector3(isDone ? 1.25f : 0.6f), HideTime);
        panel.TweenAlpha(0, HideTime).Then(end ??= End);
        if (!isSilent)
            hud.m_uiAudioSource.Play(goneSound);
    }

    /// <summary>Updates the key for the device in use.</summary>
    public void RefreshKey() => key.Name = keyName == UsualKey
        ? InputActionsSingleton.Instance.SpriteOf(InputActionsSingleton.Instance.playerActions.Interact)
        : keyName;

    /// <summary>Called after the language was changed.</summary>
    internal void RefreshText()
    {
        if (!Thing.Exists())
            return;
        if (Thing.Get<InterrupteurController>() is { } lever)
        {
            lever.UpdateStrings();
            label.Text = lever.localizedInteractionString;
        }
        else if (Thing.Get<BlocScript>() is { } cube)
        {
            cube.ChangeIconString();
            label.Text = cube.localizedInteractionString;
        }
        else
        {
            // A slot for what he holds: it is offered anew in the next frame.
            Hide(atOnce: true);
        }
    }

    /// <summary>Whether it takes the room for a line of text in the screen's middle.</summary>
    /// <param name="height">In units, from the middle.</param>
    internal bool IsAt(float height) => isShown
        && MathF.Abs(panel.LocalPosition.X) < RoomAside && MathF.Abs(panel.LocalPosition.Y - height) < PromptPlace.Half + Theme.Gap;

    /// <summary>In the late frame, when the thing has its final position.</summary>
    internal void Follow()
    {
        if (!isShown || !Thing.Exists() || PlayerView.Instance is not { } view)
            return;
        if (PromptPlace.IsInPicture(Thing, view.Camera))
        {
            if (!panel.Active)
                panel.Appear(HideTime);
            place.Follow(Thing, view.Camera);
        }
        else if (!isHiding)
        {
            // What stands close beside him can be out of the picture and still in reach: it has its prompt again when he turns back.
            panel.Disappear(0);
        }
    }

    private void End()
    {
        isHiding = isShown = false;
        panel.Disappear(0);
        Thing = null;
    }
}
