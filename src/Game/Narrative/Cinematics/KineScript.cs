namespace Velorn.Game.Narrative;

/// <summary>
/// A scripted camera shot, with its own camera, ears and clip. The player's eye flies to where the shot begins, the
/// clip moves the camera while things in the level do their part, and then the player gets eyes and hands back.
/// </summary>
public sealed partial class KineScript : Device
{
    /// <summary>Where the shot begins.</summary>
    private Vector3 initialPosition;
    private Quaternion initialRotation = Quaternion.Identity;

    /// <summary>How the player's eye sat on him.</summary>
    private Vector3 positionBeforePlay;
    private Quaternion rotationBeforePlay = Quaternion.Identity;

    /// <summary>The shot has been seen since the level was loaded.</summary>
    private bool alreadyPlayed;

    /// <summary>The shot has been seen in this game.</summary>
    private bool alreadyPlayedThisGame;


    public Camera? cam;
    public AudioListener? audioListener;

    /// <summary>Its default clip is the shot.</summary>
    public ClipPlayer? animCom;

    /// <summary>Takes the player's capsule out of the world while the shot runs.</summary>
    public bool disableCharacterController;

    public bool autoDropItem;
    public bool showObjectivesAfter;

    /// <summary>The player's eye flies to the first picture; otherwise the view jumps there.</summary>
    public bool hasTransition = true;
    public bool positionTransition = true;
    public bool rotationTransition = true;
    public float transitionSpeedMultiplier = 1;

    /// <summary>When it is asked for again, only what it does to the level happens again.</summary>
    public bool playOnce;

    /// <summary>Not again in this game.</summary>
    public bool playOncePerGame;

    public bool skippable = true;
    public bool fadeAtEnd = true;

    /// <summary>The player looks on from where the shot began, and it is not played again before the level is loaded anew.</summary>
    public bool teleportAtEnd;

    /// <summary>The last shot of a story: what comes after it takes over, so the player gets nothing back.</summary>
    public bool finalKine;

    public bool resumeCountingSettingsOnEnd = true;

    public EventList onWontBeSkipped = new();
    public EventList onNotPlay = new();
    public EventList onFinishedPlaying = new();

    public bool playing;

    /// <summary>The player has asked for its end.</summary>
    public bool requestedToSkip;

    /// <summary>Whoever wants no cinematics sees nothing of one that can be skipped; it only does its part.</summary>
    private bool RunsUnseen => skippable && (OptionsController.speedRunMode || OptionsController.disableCutscenes);

    private static InGameUIManager Hud => InGameUIManager.Instance;

    protected override void OnCreate()
    {
        FindParts();
        (initialPosition, initialRotation) = (Object.Position, Object.Rotation);
        SetView(false);
    }

    /// <summary>A shot whose object goes while it runs must not keep the player.</summary>
    protected override void OnDestroy()
    {
        if (playing && !finalKine && Controls.Instance is { } player && player.currentlyPlayingKinematic == Object)
            ReturnToPlayer(player);
    }

    public override void Activate() => Play();

    public override void DriveBySwitch(InterrupteurController by, bool on) => Play();

    /// <summary>Plays the shot, as soon as no other one holds the player.</summary>
    public void Play()
    {
        if (playing || !Controls.QuickloadFinished || Controls.Instance is not { } player || !player.IsAlive())
            return;
        if (playOncePerGame)
            CheckSavedState();
        if (playOncePerGame && alreadyPlayedThisGame || playOnce && alreadyPlayed)
        {
            if (playOncePerGame)
                onNotPlay.Fire();
            else
                RepeatEffects();
            return;
        }
        if (!IsFree(player, nameof(Play)))
            return;
        Prepare(player);
        if (!RunsUnseen)
            TakeView(player);
        if (RunsUnseen || !hasTransition)
            Begin(player);
        else
            player.StartRoutine(FlyToFirstPicture(player));
        if (!RunsUnseen)
            onWontBeSkipped.Fire();
    }

    /// <summary>Plays at once: no flight, no bands, nothing put down. The story may hold the player already.</summary>
    public void PlayWithoutTP()
    {
        if (playing || Controls.Instance is not { } player || player.currentlyPlayingKinematic.Exists() && !IsFree(player, nameof(PlayWithoutTP)))
            return;
        Prepare(player);
        Begin(player);
        Hud.ShowHintButtonIfAny();
    }

    public bool GetPlayed() => playOncePerGame ? alreadyPlayedThisGame : alreadyPlayed;

    public bool WasPlayedOnceThisSession() => alreadyPlayed;

    public bool WasPlayedOnceThisGame() => alreadyPlayedThisGame;

    public void SetPlayed(bool state)
    {
        alreadyPlayed = state;
        if (!playOncePerGame)
            return;
        CheckSavedState();
        alreadyPlayedThisGame = true;
        Seen.Value = true;
    }

    private Saved<bool> Seen => GameProgress.HasSeenCinematic(Controls.Instance?.currentLevel, Object.Name);

    public void CheckSavedState()
    {
        if (!playOncePerGame)
            return;
        alreadyPlayedThisGame = Seen.IsSet;
    }

    public void UnlockMirrorAchievement() => AchievementsController.Instance.Unlock("mirrorMaster");

    /// <summary>Two shots at once would each keep what the other took from the player: the later one waits.</summary>
    private bool IsFree(Controls player, string request)
    {
        CancelCalls(request);
        if (!player.inKinematic && !player.inCameraTransition)
            return true;
        CallLater(request, 0.1f);
        return false;
    }

    private void Prepare(Controls player)
    {
        playing = true;
        requestedToSkip = false;
        Object.SetActive(true);
        (positionBeforePlay, rotationBeforePlay) = (player.gameCamera.LocalPosition, player.gameCamera.LocalRotation);
    }

    private void FindParts()
    {
        cam ??= Get<Camera>();
        audioListener ??= Get<AudioListener>();
        animCom ??= Get<ClipPlayer>();
    }

    private void SetView(bool state)
    {
        if (cam.Exists())
            cam.Enabled = state;
        if (audioListener.Exists())
            audioListener.Enabled = state;
    }
}
