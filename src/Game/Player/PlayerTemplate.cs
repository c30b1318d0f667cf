namespace Velorn.Game.Player;

/// <summary>
/// Builds the player with everything he needs and his movement values. A level places one and adds its own music,
/// sounds and cinematics.
/// </summary>
public static class PlayerTemplate
{
    public const float Height = 2f;
    public const float Radius = 0.4f;

    private const float FieldOfView = 70;

    /// <summary>The eyes, measured from the middle of the capsule.</summary>
    private const float EyeHeight = 0.66f;

    /// <summary>
    /// Builds "Character/PlayerContainer/Player". The place is the middle of the player: half his height above
    /// the floor. The setup runs before he is created.
    /// </summary>
    public static Controls Build(World world, Vector3 place, Action<Controls>? setup = null) => world.Build(() =>
    {
        var character = new SceneObject(world, "Character") { Position = place };
        var player = Part("Player", Part("PlayerContainer", character));
        player.Tag = "Player";
        player.Layer = GameLayers.Player;
        player.Add<CharacterCapsule>(capsule => (capsule.Height, capsule.Radius) = (Height, Radius));

        var camera = Part("PlayerCamera", player);
        camera.LocalPosition = new Vector3(0, EyeHeight, 0);
        // Draws what the player holds over the picture of "EnvCam".
        camera.Add<Camera>(hands => (hands.FieldOfView, hands.Mask, hands.Clear, hands.Order, hands.NearPlane, hands.FarPlane) =
            (FieldOfView, 1 << GameLayers.Taser, CameraClear.Depth, 1, 0.05f, 4));
        camera.Add<AudioListener>();
        camera.Add<ClipPlayer>().Add(RestingClip("NewGameIntro", 1)).Add(RestingClip("RespawnIntro", 3));
        var world3D = Part("EnvCam", camera).Add<Camera>(view => (view.FieldOfView, view.Mask) = (FieldOfView, ~(1 << GameLayers.Taser)));

        var controls = player.Add<Controls>(made =>
        {
            made.player = player;
            made.view.Head = camera;
            made.view.Camera = world3D;
            made.m_groundCheckLayerMask = GameLayers.Ground;
            made.lessons = player.Add<Lessons>(lessons => lessons.player = made);
            made.roundScores = player.Add<RoundScores>(scores => scores.player = made);
            made.activableController = camera.Add<ActivableController>();
            AddSoundSources(made);
            Tune(made);
            setup?.Invoke(made);
        });
        camera.Add<CameraBumps>(bumps => Tune(bumps, controls));
        player.Add<FootStepController>();
        var (tablet, book) = (Part("HandTablet", player), Part("HandBook", player));
        // Low enough to look over it to where one takes it.
        (tablet.LocalPosition, tablet.LocalAngles) = (new Vector3(0, 0.31f, 0.68f), new Vector3(0, -90, -25));
        // Beside what one looks at: one plays by it.
        (book.LocalPosition, book.LocalAngles) = (new Vector3(-0.4f, 0.36f, 0.72f), new Vector3(-50, -24, 0));
        Part("Hand", camera).Add<HandController>(hand => (hand.handTablet, hand.handBook) = (tablet, book));
        AddTaser(Part("Gun", camera));
        return controls;
    });

    /// <summary>
    /// Gravity takes 11.8 m/s off every upward speed, so a jump rises with 2 x value - 11.8: 1.1 m high after 0.35 s.
    /// </summary>
    private static void Tune(Controls player)
    {
        player.jump.Rise = Curve.Linear((0, 9), (0.35f, 5.9f), (0.9f, 0));
        player.jump.PeakTime = 0.35f;
        player.gravity.Growth = Curve.Linear((0, 0.1f), (0.5f, 0.6f), (1, 1), (2, 1.5f));

        // Thrust takes hold within a quarter of a second and then lifts steadily: a full tank is good for over 12 m.
        player.jetpack.Growth = 14;
        player.jetpack.Fastest = 15.5f;

        player.walk.SideResponse = player.walk.ForwardResponse = Curve.Linear((0, 0), (1, 1));

        // Full speed after an eighth of a second, a stop within 60 cm.
        player.walk.GroundAcceleration = 7;
        player.walk.GroundDeceleration = 26;
    }

    private static void Tune(CameraBumps bumps, Controls player)
    {
        bumps.controlScript = player;
        // A sway to each side with a dip between: at whole numbers the camera is at rest, and a foot comes down.
        bumps.movingX = Wave(MathF.Sin, MathF.Cos);
        bumps.movingY = Wave(phase => (MathF.Cos(phase) - 1) / 2, phase => -MathF.Sin(phase) / 2);
        bumps.receptionY = Curve.Eased((0, 0), (0.2f, -0.09f), (0.6f, 0));
        bumps.jumpY = Curve.Eased((0, 0), (1, 0));
        // A step every 2.1 m at a walk of 5.5 m/s.
        (bumps.multiX, bumps.multiY, bumps.multiTime) = (0.018f, 0.022f, 0.47f);
    }

    /// <summary>One wave from 0 to 1, as keys an eighth apart.</summary>
    private static Curve Wave(Func<float, float> value, Func<float, float> slope)
    {
        var keys = new CurveKey[9];
        for (var i = 0; i < keys.Length; i++)
        {
            var phase = i / 8f * MathF.Tau;
            keys[i] = new CurveKey(i / 8f, value(phase), slope(phase) * MathF.Tau, slope(phase) * MathF.Tau);
        }
        return new Curve(keys) { Repeats = true };
    }

    private static void AddSoundSources(Controls player)
    {
        var body = player.Object;
        foreach (var name in new[] { "Foot", "Foot2", "ReceptionFeet" })
            Part(name, body).Add<AudioSource>();
        player.m_audioSource = body.Add<AudioSource>(source => source.Group = SoundGroup.Signals);
        player.health.Heartbeat = body.Add<AudioSource>();
        player.jetpack.Loop = body.Add<AudioSource>();
        player.health.Pain = body.Add<AudioSource>();
        player.m_hurtSoundsAudioSource = body.Add<AudioSource>();
        player.m_jumpSoundsAudioSource = body.Add<AudioSource>();
        player.gameCamAudioSource = player.view.Head.Add<AudioSource>();
        player.jetpack.Sounds = Part("JetPackAudio", player.view.Head);
        player.jetpack.Sounds.Add<AudioSource>();
        // Shown once he has the jetpack.
        player.jetpack.Sounds.SetActive(false);
    }

    /// <summary>Only what the taser needs to work; the level adds looks and sounds.</summary>
    private static void AddTaser(SceneObject gun)
    {
        (gun.Tag, gun.Layer) = ("PlayerGun", GameLayers.Taser);
        gun.LocalPosition = new Vector3(0.12f, 0, 0);
        // Touching the taser shoots. What shows beside it can be tapped.
        gun.Add<BoxCollider>(touch => (touch.Centre, touch.Size, touch.IsTrigger) = (new Vector3(0.05f, -0.22f, 0.6f), new Vector3(0.1f, 0.2f, 0.5f), true));
        var mesh = Part("Mesh", gun);
        var muzzle = Part("Origin", mesh);
        muzzle.LocalPosition = new Vector3(0.1f, -0.15f, 0.7f);
        var line = muzzle.Add<LineRenderer>(sight => sight.Enabled = false);
        gun.Add<GunController>(taser =>
            (taser.mesh, taser.origin, taser.laser, taser.m_shootAudioSource1) = (mesh, muzzle, line, gun.Add<AudioSource>()));
    }

    /// <summary>The camera clip for levels without their own: the view stays still.</summary>
    private static AnimationClip RestingClip(string name, float seconds) => new(name, seconds);

    private static SceneObject Part(string name, SceneObject parent) => new(name, parent);
}
