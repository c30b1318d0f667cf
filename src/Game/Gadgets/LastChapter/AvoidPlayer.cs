namespace Velorn.Game.Gadgets;

/// <summary>
/// Makes the last Pandora box flee: while visible, or when he runs at it, it keeps its distance from the player along the world's
/// x axis. If he approaches with his back to it, it waits behind him. Disable this component to end the flight.
/// </summary>
public sealed class AvoidPlayer : Component
{
    private const float Speed = 8;

    /// <summary>Seconds that it waits after the player was near it without seeing it.</summary>
    private const float Patience = 3;

    /// <summary>Scales the reach of its green light: the player is facing away, and sees only what it falls on before him.</summary>
    private const float GreenReach = 2.4f;

    /// <summary>Scales its strength, or it would drown a whole hall.</summary>
    private const float GreenStrength = 0.7f;

    /// <summary>From so far away, in metres, its green light grows as it comes.</summary>
    private const float FirstGreen = 7;

    /// <summary>Degrees from the view's middle.</summary>
    private const float WellInView = 24;

    private float range;
    private float strength;
    private float strengthRate;
    private float waitsUntil;
    private bool wasWaiting;
    private bool wasReached;
    private bool isWatched;

    private MeshRenderer? body;
    private bool m_stickToPlayer;
    private bool m_playerLooking;
    private bool m_firstTime = true;
    private bool m_firstTimePlayerLooking = true;
    private bool m_firstPickup = true;

    /// <summary>The door was closed when the box was put down; the next pickup opens it.</summary>
    private bool m_finalDoorShouldBeOpened;

    public BlocScript? blocScriptToUse;
    public bool m_avoidPlayer = true;

    /// <summary>Closer than this, the player makes it flee. Within the second distance, he has caught up.</summary>
    public float m_distanceToKeep = 5;
    public float m_distanceOK = 2.5f;

    /// <summary>How far behind the player's back it waits: nearer, whoever turns round would look over it.</summary>
    public float m_distanceBehind = 2.1f;

    private bool IsWaiting => Time.Now < waitsUntil;

    public Light? m_light;
    public Colour redLightColor = new(1, 0.2f, 0.1f);
    public Colour whiteLightColor = Colour.White;
    public Colour greenLightColor = new(0.3f, 1, 0.45f);

    /// <summary>Fired when it flees for the first time.</summary>
    public EventList onFirstFlight = new();
    public SceneObject[] enabledObjectsWhileCarrying = [];
    public SceneObject? m_scifiDoor;
    public AudioSource? audioSourceToUse;
    public AudioClip? hitGroundSound;

    /// <summary>Transforms the corridor at the first pickup.</summary>
    public PandoraTransformCorridor? m_pandoraTransformCorridor;
    public SceneObject[] enableOnPickup = [];
    public SceneObject[] disableOnPickup = [];
    public SceneObject? m_scifiCorridor;
    public SceneObject? m_museumCorridor;
    public SceneObject? m_museumLights;
    public SceneObject? m_endRoom;
    public SceneObject? m_museumDoor;
    public SceneObject? m_museumCorridorEntryDoor;
    public SceneObject? activateFallingGroundsTrigger;
    public SceneObject? m_loopRecording;

    protected override void OnEnable()
    {
        body = Object.GetInChildren<MeshRenderer>();
        if (range == 0 && m_light is { } light)
            (range, strength) = (light.Range, light.Intensity);
        body?.VisibilityChanged += OnSeen;
        OnSeen(false);
    }

    protected override void OnDisable() => body?.VisibilityChanged -= OnSeen;

    protected override void OnFrame()
    {
        SpeakOfSight();
        FadeLight();
        if (!m_avoidPlayer || Controls.Instance is not { } player || !blocScriptToUse.Exists())
            return;
        var box = blocScriptToUse.Object;
        var at = player.Object.Position;
        // Only along its way: beside it there is no room, and he may stand anywhere.
        var way = new Vector3(box.Position.X - at.X, 0, 0);
        var distance = MathF.Abs(way.X);
        // Ignores the view's pitch: someone running looks over the box.
        var ahead = player.player.Forward;
        var pace = player.character.Velocity with { Y = 0 };
        // It hears whoever comes running sideways, too. Only who comes backwards does not frighten it.
        var comes = Vector3.Dot(pace, way) > distance && Vector3.Dot(pace, ahead) > -pace.Length() / 2;
        isWatched = m_playerLooking || comes || Vector3.Dot(ahead, way) > distance / 2;
        if (!isWatched && distance < m_distanceOK)
            waitsUntil = Time.Now + Patience;
        // Being offered would end its flight, and within a slow frame a runner comes into reach before it has moved.
        blocScriptToUse.canBeUsed = IsWaiting || distance < m_distanceOK;
        ShowMood();
        if (wasWaiting != IsWaiting)
        {
            wasWaiting = IsWaiting;
            // Plays a sound when the player reaches it.
            if (wasWaiting)
                HitMetalGround();
        }
        m_stickToPlayer = isWatched && !IsWaiting && (m_stickToPlayer || distance < m_distanceToKeep);
        if (m_stickToPlayer)
        {
            if (m_firstTime)
                SpeakOfFlight();
            if (distance > m_distanceOK)
                Slide(box, at.X + (box.Position.X > at.X ? m_distanceToKeep : -m_distanceToKeep), Speed);
        }
        else if (!isWatched && MathF.Abs(ahead.X) > 0.5f)
        {
            StayBehind(box, at.X, ahead.X > 0 ? -1 : 1);
        }
    }

    /// <summary>
    /// Keeps the box behind a player who walks backwards, instead of letting him pass it. After a flight, it follows a player who turns
    /// away, so that it can't get out of reach.
    /// </summary>
    private void StayBehind(SceneObject box, float from, int side)
    {
        var behind = (box.Position.X - from) * side;
        // A second knock, directly behind his back: he can turn round now.
        var isReached = IsWaiting && behind < m_distanceBehind;
        if (isReached && !wasReached)
            HitMetalGround();
        wasReached = isReached || wasReached && IsWaiting;
        if (IsWaiting && behind < m_distanceBehind)
            Slide(box, from + side * m_distanceBehind, Speed);
        else if (!m_firstTime && behind > m_distanceOK * 0.9f)
            Slide(box, from + side * m_distanceOK * 0.9f, MathF.Max(1.4f, behind / 2));
    }

    public void SetGreenLight() => ShowLight(greenLightColor);

    public void OnPickup()
    {
        if (m_firstPickup)
            OnFirstPickup();
        SetAll(enabledObjectsWhileCarrying, true);
        if (m_finalDoorShouldBeOpened && m_scifiDoor?.Get<PorteScript>() is { open: false } door)
            door.Activate();
    }

    public void OnDrop()
    {
        SetAll(enabledObjectsWhileCarrying, false);
        if (m_scifiDoor?.Get<PorteScript>() is not { open: true } door)
            return;
        door.Activate();
        m_finalDoorShouldBeOpened = true;
    }

    public void OnFirstPickup()
    {
        IsCaught();
        CancelCalls(nameof(PandoraBoxHintDialog));
        CancelCalls(nameof(PandoraBoxSecondDialog));
        CancelCalls(nameof(PandoraBoxLastDialog));
        InGameUIManager.Instance.CancelPlayRequestForDialogs(["PandoraBoxHint1", "PandoraBoxHint2", "PandoraBoxSecondHint1", "PandoraBoxLastHint1"]);
        m_pandoraTransformCorridor?.OnFirstPickup();
    }

    /// <summary>It no longer flees, and its next pickup changes nothing.</summary>
    internal void IsCaught()
    {
        m_firstPickup = m_avoidPlayer = false;
        blocScriptToUse?.canBeUsed = true;
        DisableLight();
    }

    public void DisableLight() => m_light?.Object.SetActive(false);

    public void HitMetalGround() => audioSourceToUse?.Play(hitGroundSound);

    private void PandoraBoxHintDialog() =>
        SpeakWhileItRuns(nameof(PandoraBoxHintDialog), nameof(PandoraBoxSecondDialog), 8, "PandoraBoxHint1", "PandoraBoxHint2");

    private void PandoraBoxSecondDialog() => SpeakWhileItRuns(nameof(PandoraBoxSecondDialog), nameof(PandoraBoxLastDialog), 60, "PandoraBoxSecondHint1");

    /// <summary>A hint for players who have chased it for long.</summary>
    private void PandoraBoxLastDialog() => SpeakWhileItRuns(nameof(PandoraBoxLastDialog), null, 0, "PandoraBoxLastHint1");

    /// <summary>Neither while it waits for him, nor after other lines, when he may have caught it. Once it was offered, it runs no more.</summary>
    private void SpeakWhileItRuns(string call, string? next, float pause, params string[] lines)
    {
        if (!m_avoidPlayer)
            return;
        if (IsWaiting || blocScriptToUse is { canBeUsed: true } || Speech.Instance.GoesOn)
        {
            CallLater(call, 1);
            return;
        }
        Speak(0, false, lines);
        if (next != null)
            CallLater(next, pause);
    }

    private void SpeakOfFlight()
    {
        m_firstTime = false;
        onFirstFlight.Fire();
        Speak(0.3f, false, "PandoraBoxProximity1");
        CallLater(nameof(PandoraBoxHintDialog), 7);
    }

    /// <summary>Walls stop it.</summary>
    private void Slide(SceneObject box, float goal, float speed)
    {
        var step = Math.Clamp(goal - box.Position.X, -speed * Time.Delta, speed * Time.Delta);
        var half = (blocScriptToUse!.m_boxCollider?.Size ?? Vector3.One) * box.WorldScale / 2 * 0.95f;
        if (step != 0 && !World.Physics.BoxCast(box.Position, half, box.Rotation, new Vector3(step, 0, 0), MathF.Abs(step) + 0.05f, out _, GameLayers.Ground, hitTriggers: false))
            box.Position += new Vector3(step, 0, 0);
    }

    internal void OnSeen(bool isSeen)
    {
        if (!m_avoidPlayer)
            return;
        m_playerLooking = isSeen;
        ShowMood();
    }

    /// <summary>Only when the player looks towards it, and no wall is in between: he is to know what she means.</summary>
    private void SpeakOfSight()
    {
        if (!m_firstTimePlayerLooking || !m_playerLooking || PlayerView.Instance?.Head is not { } eye)
            return;
        var way = Object.Position - eye.Position;
        if (Angles.Between(way, eye.Forward) > WellInView
            || World.Physics.LineCast(eye.Position, Object.Position, out var hit, GameLayers.Shot, hitTriggers: false) && hit.Object.GetInParents<AvoidPlayer>() != this)
            return;
        m_firstTimePlayerLooking = false;
        Speak(0.3f, true, "PlayerSeesPandorasBox1", "PlayerSeesPandorasBox2");
    }

    /// <summary>It comes to whoever looks away, and its light before it.</summary>
    private void ShowMood() => ShowLight(
        IsWaiting ? greenLightColor : m_playerLooking ? redLightColor : !isWatched && Nearness > 0 ? greenLightColor : whiteLightColor);

    /// <summary>From 0, where it turns green for who looks away, to 1, where he reaches it.</summary>
    private float Nearness => Controls.Instance is { } player
        ? Math.Clamp((FirstGreen - Vector3.Distance(player.Object.Position, Object.Position)) / (FirstGreen - m_distanceOK), 0, 1) : 0;

    private void ShowLight(Colour colour)
    {
        if (m_light is not { Object.Active: true } || m_light.Enabled && m_light.Colour == colour)
            return;
        var isGreen = colour == greenLightColor;
        (m_light.Enabled, m_light.Colour, m_light.Range) = (true, colour, isGreen ? range * GreenReach : range);
        // Green is seen from its first gleam on, the others when one turns round to them.
        (m_light.Intensity, strengthRate) = (isGreen ? 0 : strength, 0);
    }

    private void FadeLight()
    {
        if (m_light is { Object.Active: true } && m_light.Colour == greenLightColor)
            m_light.Intensity = Smoothing.Damp(m_light.Intensity, strength * GreenStrength * (0.4f + 0.6f * Nearness), ref strengthRate, 0.25f, Time.Delta);
    }

    private static void Speak(float delay, bool canRepeat, params string[] lines) =>
        InGameUIManager.Instance.PlayDialog(lines, delay, canRepeat);

    private static void SetAll(SceneObject[] things, bool isThere)
    {
        foreach (var thing in things)
            thing.SetActive(isThere);
    }
}
