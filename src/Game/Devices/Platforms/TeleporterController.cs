namespace Velorn.Game.Devices;

/// <summary>
/// A teleporter. It moves a player who enters, with what he carries, to its child "Spawn" or to another scene, behind a
/// short fade.
/// </summary>
public sealed class TeleporterController : KineEventTarget
{
    private const string ForceField = "TeleporterActivation";

    /// <summary>Change of alpha a second, and the seconds until it is surely black.</summary>
    private const float FadeSpeed = 6, FadeTime = 0.4f;

    private const float RestTime = 0.6f;

    private SceneObject? fx;
    private SceneObject? destination;

    /// <summary>Renders the destination for the force field.</summary>
    private Camera? fxCamera;

    /// <summary>Switched on.</summary>
    public bool isUsable = true;

    /// <summary>Ready; false for a moment after each use.</summary>
    public bool activated = true;

    public bool fadeOut = true;

    /// <summary>Fades to white instead of black.</summary>
    public bool isBright;

    /// <summary>Teleports the player when it is enabled, wherever he is.</summary>
    public bool teleporteOnActivate;

    /// <summary>The destination scene's name. Empty for this scene.</summary>
    public string levelToLoad = "";

    /// <summary>Which coordinates are taken from the destination. The others stay.</summary>
    public bool x = true, y = true, z = true, rotationY;

    /// <summary>The force field shows a fixed picture.</summary>
    public bool useStaticTexture;

    /// <summary>Enabled while it is on.</summary>
    public BoxCollider? objectsCollider;

    public EventList onTeleport = new();
    public AudioSource? m_audioSource;
    public AudioClip? tpSound;
    public AudioClip? onSound;
    public AudioClip? offSound;

    protected override void OnEnable()
    {
        fx = Object.FindChild("FX");
        destination = Object.FindChild("Spawn");
        fxCamera = Object.GetInChildren<Camera>(includeInactive: true);
        if (isUsable)
            return;
        fxCamera?.Object.SetActive(false);
        DisableFXNow();
        objectsCollider?.Enabled = false;
    }

    /// <summary>Called when the player enters it.</summary>
    public void EnterTeleporter()
    {
        if (!activated || !isUsable)
            return;
        TeleportNow();
        Log.Info("Teleporter Activated!");
    }

    public override void Activate()
    {
        if (isUsable)
            SwitchOff();
        else
            SwitchOn();
        ReportToKine();
    }

    /// <summary>Always switches off.</summary>
    public override void Deactivate() => SwitchOff();

    public override void DriveBySwitch(InterrupteurController by, bool on) => Activate();

    public void TeleportNow()
    {
        if (fadeOut)
        {
            if (isBright)
            {
                InGameUIManager.Instance.fadeColour = Colour.White;
                InGameUIManager.Instance.StartTotalFadeOut(FadeSpeed, false);
            }
            else
            {
                GUIController.Instance?.StartScreenFadeOut(FadeSpeed);
            }
            if (levelToLoad.Length > 0)
                LeaveLevel();
            CallLater(nameof(FadeAndMove), FadeTime);
        }
        else
        {
            MoveNow();
        }
        SetTriggerOfCarried(false);
        m_audioSource?.Play(tpSound);
        activated = false;
        CallLater(nameof(Reactivate), RestTime);
    }

    public void FadeAndMove()
    {
        if (!isBright)
            GUIController.Instance?.StartScreenFadeIn(FadeSpeed);
        MoveNow();
    }

    public void MoveNow()
    {
        if (levelToLoad.Length > 0)
        {
            World.Scenes.Load(levelToLoad);
            return;
        }
        if (!destination.Exists() || Controls.Instance is not { } player)
            return;
        var (from, to) = (player.Object.Position, destination.Position);
        player.Object.Position = new Vector3(x ? to.X : from.X, y ? to.Y : from.Y, z ? to.Z : from.Z);
        if (rotationY)
        {
            player.view.Yaw -= player.Object.WorldAngles.Y - destination.WorldAngles.Y;
            player.Object.Rotation = destination.Rotation;
        }
        // Moves what he carries along at once.
        HandController.Instance?.UpdateOffset();
        onTeleport.Fire();
    }

    public void Reactivate()
    {
        activated = true;
        SetTriggerOfCarried(true);
    }

    public void ShowForceFieldNow()
    {
        fx?.SetActive(true);
        PlayForceField(1);
    }

    public void DisableFXNow() => fx?.SetActive(false);

    private void SwitchOn()
    {
        isUsable = true;
        m_audioSource?.Play(onSound);
        if (fx.Exists())
        {
            CancelCalls(nameof(DisableFXNow));
            if (!useStaticTexture)
                fxCamera?.Object.SetActive(true);
            CallLater(nameof(ShowForceFieldNow), 0.1f);
            objectsCollider?.Enabled = true;
        }
        if (teleporteOnActivate)
            TeleportNow();
    }

    private void SwitchOff()
    {
        isUsable = false;
        CancelCalls(nameof(ShowForceFieldNow));
        if (fx.Exists())
        {
            PlayForceField(-1);
            CallLater(nameof(DisableFXNow), 0.25f);
            objectsCollider?.Enabled = false;
            fxCamera?.Object.SetActive(false);
        }
        m_audioSource?.Play(offSound);
    }

    private void LeaveLevel()
    {
        if (Controls.Instance is not { } player)
            return;
        PlayTimes.Current.Stop();
        player.loudness.LowerMusic(SoundLevels.FromSlider(0), 0, 1);
        player.SaveTimeValues();
        // With developer tools the time does not count.
        PlayTimes.Current.Level = DeveloperMode.WasUsed ? 1000000 : 0;
        GameProgress.LevelTime.Value = PlayTimes.Current.Level;
        onTeleport.Fire();
    }

    private void PlayForceField(float speed)
    {
        if (fx?.FindChild("ForceField")?.Get<ClipPlayer>() is not { } field || field[ForceField] is not { } clip)
            return;
        clip.Speed = speed;
        clip.Time = speed > 0 ? 0 : clip.Length;
        field.Play(ForceField);
    }

    /// <summary>Otherwise a carried thing could trigger doors at both ends.</summary>
    private static void SetTriggerOfCarried(bool isThere)
    {
        if (ActivableController.activeCube is { } carried && carried.Exists())
            carried.Object.FindChild(ActivateTrigger)?.SetActive(isThere);
    }
}
