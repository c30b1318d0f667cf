namespace Velorn.Game.Player;

/// <summary>
/// The player, "Character/PlayerContainer/Player". This file has the order of the steps in a frame; each topic has
/// its own file. What has a state of its own is a class beside it, such as Jump or Landing. Those of movement, looking and
/// touch read each other's state, but each changes only its own: the others tell it what happened.
/// Movement is a sum of velocities from several sources (walking, gravity, jump, jetpack, platform), and the capsule
/// is moved once by that sum.
/// </summary>
public sealed partial class Controls : Component
{
    private static Controls? instance;

    /// <summary>The player of the loaded level, or null when there is none.</summary>
    public static Controls? Instance => instance.Exists() ? instance : null;

    /// <summary>The level is still being set up, and nothing moves.</summary>
    internal bool m_initializing = true;

    public CharacterCapsule character = null!;

    /// <summary>The object that turns left and right.</summary>
    public SceneObject player = null!;

    public GUIController? guiController;
    public int currentLevel;

    internal Journey Journey { get; private set; } = null!;

    internal bool IsInStory => Journey.Level.IsStory;

    /// <summary>What he owns, who controls him, how he is, what he sees: others ask these, not the whole player.</summary>
    public readonly PlayerBelongings belongings = new();
    public readonly PlayerControl control = new();
    public readonly PuzzleHints hints;
    public readonly PlayerHealth health;
    public readonly PlayerPlace place;
    public readonly PlayerView view;

    public Lessons lessons = null!;

    // What else has a state of its own.
    internal readonly AimAssist aimAssist;
    internal readonly ScreenButtons buttons;
    internal readonly Cinematics cinematics;
    internal readonly Containment containment;
    internal readonly DeveloperMode developerMode;
    internal readonly Fingers fingers;
    internal readonly FirstLesson firstLesson;
    internal readonly FloorKind floor = new();
    internal readonly FlowerMoment flower;
    internal readonly GrassFloor grass;
    internal readonly Gravity gravity;
    internal readonly GroundCheck ground;
    internal readonly Hovering hover;
    internal readonly JetpackFlight jetpack;
    internal readonly Jump jump;
    internal readonly JumpKey jumpKey;
    internal readonly Landing landing;
    internal readonly LevelEnd levelEnd;
    internal readonly LongLists longLists;
    internal readonly MiniGame miniGame;
    internal readonly Posture posture;
    internal readonly PlatformPush push;
    internal readonly Respawn respawn;
    internal readonly PlatformRide ride;
    internal RoundScores roundScores = null!;
    internal readonly SoulEffects soulEffects;
    internal readonly Taps taps;
    internal readonly Walk walk;
    internal readonly WindPush wind;

    public Controls()
    {
        aimAssist = new AimAssist(this);
        buttons = new ScreenButtons(this);
        cinematics = new Cinematics(this);
        containment = new Containment(this);
        developerMode = new DeveloperMode(this);
        fingers = new Fingers(this);
        firstLesson = new FirstLesson(this);
        flower = new FlowerMoment(this);
        grass = new GrassFloor(this);
        gravity = new Gravity(this);
        ground = new GroundCheck(this);
        health = new PlayerHealth(this);
        hints = new PuzzleHints(this);
        hover = new Hovering(this);
        jetpack = new JetpackFlight(this);
        jump = new Jump(this);
        jumpKey = new JumpKey(this);
        landing = new Landing(this);
        levelEnd = new LevelEnd(this);
        longLists = new LongLists(this);
        miniGame = new MiniGame(this);
        place = new PlayerPlace(this);
        posture = new Posture(this);
        push = new PlatformPush(this);
        respawn = new Respawn(this);
        ride = new PlatformRide(this);
        soulEffects = new SoulEffects(this);
        taps = new Taps(this);
        view = new PlayerView(this);
        walk = new Walk(this);
        wind = new WindPush(this);
    }

    protected override void OnCreate()
    {
        instance = this;
        loudness = new Loudness(this);
        loudness.SilenceEffects();
        Journey = Journey.Continue(World);
        currentLevel = Journey.Level.Number;
        if (Journey.LeavesOtherLevel)
            PlayTimes.Current.Level = 0;
        speedRunModeBeforePause = OptionsController.speedRunMode;
        character ??= Get<CharacterCapsule>()!;
        m_initializing = true;
        gravity.Pull(gravity.FullFall);
        posture.Measure(character.Height);
        floor.TypeOutside = floor.Type = Journey.Level.Floor;
    }

    protected override void OnEnable() => UpdateStrings();

    protected override void OnStart() => StartLevel();

    protected override void OnDestroy()
    {
        longLists.Stop();
        EndlessMode.End();
    }

    protected override void OnFrame()
    {
        CapturePointer();
        ground.Sample();
        if (World.Display.IsFocused || Utils.isConsolePlatform || Utils.isMobilePlatform)
            PlayTimes.Current.Count(Time.Delta, Journey);
        jetpack.BeginFrame();
        firstLesson.CountLook();
        developerMode.HandleSwitch();
        if (health.Lives)
        {
            ground.RememberMotion();
            HandleCutsceneSkip();
            HandleShowStats();
        }
        else
        {
            respawn.TakeKey();
        }

        jetpack.LimitUnderCeiling();
        jumpKey.Expire();
        developerMode.HandleKeys();
        ground.Look();
        view.Rest();
        health.Ease();
        firstLesson.Check();
        view.TurnByDevice();
        if (!control.IsInMiniGame)
            Move();

        view.Apply();
        flower.Check();
        push.Count(Time.Delta);
        landing.Settle();
        ground.EndFrame();
        ride.EndFrame();
        if (OptionsController.speedRunMode)
            Hud.SetSpeed(character.Velocity);
    }

    /// <summary>Everything that moves the player. A mini-game skips it.</summary>
    private void Move()
    {
        jetpack.Recharge();
        CheckDeathHeight();
        fingers.ShowFixedJoystick();
        fingers.Handle();
        view.TurnByFinger();
        jumpKey.Take();
        if (CanControlCharacter())
        {
            jumpKey.Handle();
            if (!m_initializing)
                ProcessMovements();
            if (DeviceInUse.IsTouch && guiController?.movementJoystick.drawing != true)
                finalMovement = Vector3.Zero;
        }
        else if (!control.IsPaused && (!control.MayMove || !control.MayAct))
        {
            // If control was lost during the step, the player stops walking but still falls.
            FallOnly();
        }

        jetpack.Cool();
        jumpKey.JumpIfAccepted();
        jump.Move();
        cinematics.HoldStill();
        ComposeMovement();
        MoveCapsule();
        walk.SlowAfterLanding();
        walk.TellTaser();
        jumpKey.Update();
    }

    private void ProcessMovements()
    {
        if (cinematics.LetsPlay())
            gravity.Apply();
        posture.FollowKey();
        walk.CountTime();
        walk.Move();
        ride.SlowDown();
        if (!m_godMode)
            jetpack.Move();
        landing.CountTimeInAir();
        jetpack.EndRise();
    }
}
