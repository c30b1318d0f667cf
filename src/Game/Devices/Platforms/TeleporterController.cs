namespace Velorn.Game.Devices;

/// <summary>
/// A pad that takes who walks into it, with all he carries, to the place of its child "Spawn", or to another scene. The
/// screen is black meanwhile.
/// </summary>
public sealed class TeleporterController : KineEventTarget
{
    private const string ForceField = "TeleporterActivation";

    /// <summary>Alpha a second, and seconds until it is dark for sure.</summary>
    private const float FadeSpeed = 6, FadeTime = 0.4f;

    private const float RestTime = 0.6f;

    private SceneObject? fx;
    private SceneObject? destination;

    /// <summary>Looks out where it leads to, for its force field.</summary>
    private Camera? fxCamera;

    /// <summary>It is on.</summary>
    public bool isUsable = true;

    /// <summary>It does not rest from its last use.</summary>
    public bool activated = true;

    public bool fadeOut = true;

    /// <summary>It leads into another scene through white instead of black.</summary>
    public bool isBright;

    /// <summary>Takes the player as soon as it is switched on, wherever he is.</summary>
    public bool teleporteOnActivate;

    /// <summary>A scene's name; none: a place in this one.</summary>
    public string levelToLoad = "";

    /// <summary>What the player takes over from the destination; in all else he stays as he is.</summary>
    public bool x = true, y = true, z = true, rotationY;

    /// <summary>The force field shows a picture that was made before.</summary>
    public bool useStaticTexture;

    /// <summary>There only while it is on.</summary>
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

    /// <summary>The player walked into it.</summary>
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

    /// <summary>Off, whatever it was.</summary>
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
            player.m_Yaw -= player.Object.WorldAngles.Y - destination.WorldAngles.Y;
            player.m_CurrentYaw = player.m_Yaw;
            player.Object.Rotation = destination.Rotation;
        }
        // What he carries comes along at once instead of flying after him.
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
        player.StopCountingSeconds();
        player.ReduceMusicVolume(SoundLevels.FromSlider(0), 0, 1);
        player.SaveTimeValues();
        // Who has used the developer's tools gets no times to be proud of.
        Controls.timeElapsedDuringCurrentLevelOnly = DeveloperMode.WasUsed ? 1000000 : 0;
        GameProgress.LevelTime.Value = Controls.timeElapsedDuringCurrentLevelOnly;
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

    /// <summary>A carried thing would work the doors on both sides at once.</summary>
    private static void SetTriggerOfCarried(bool isThere)
    {
        if (ActivableController.activeCube is { } carried && carried.Exists())
            carried.Object.FindChild(ActivateTrigger)?.SetActive(isThere);
    }
}
