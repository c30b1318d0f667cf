namespace Velorn.Game.Player;

/// <summary>In the last chapter a flower grows in front of the player when he looks down.</summary>
internal sealed class FlowerMoment(Controls player)
{
    /// <summary>The flower only grows on ground with this name.</summary>
    private const string Ground = "AllowFlower";

    /// <summary>Nothing is said of standing still once the flower is there.</summary>
    private const string Pacing = "PlayerPacing1", Hint = "PlayerPacing2";

    private const string HelpPage = "chapter-5-puzzle-hints#stage";

    /// <summary>From the player, in metres: so near that who looks straight down sees it, too.</summary>
    private const float Distance = 0.9f;

    /// <summary>Where it comes to whoever does not look down: the first of these at which there is a place that he sees.</summary>
    private static readonly float[] inView = [3.2f, 2.7f, 2.2f, 1.8f, 1.4f, Distance];

    /// <summary>Further aside than that, in degrees, it would be at the view's edge.</summary>
    public const float Aside = 36;

    /// <summary>Seconds for which he looks down at it: where his eyes only pass, it would come unseen.</summary>
    private const float Rests = 0.3f;

    /// <summary>
    /// Seconds for which he has found nothing new until she wonders about the grass, until she says what to do, and until she says it again.
    /// </summary>
    private const float Wonders = 35, Tells = 80, TellsAgain = 35;

    private const float Step = 0.5f;

    /// <summary>Half the size of the free space the flower needs.</summary>
    private static readonly Vector3 room = new(0.3f, 0.4f, 0.3f);

    /// <summary>
    /// Metres on the plan from the middle of what is used or carried, beside which it would seem a part of that, and from there to his
    /// line of sight. Beside its own middle that much has to be free to be seen.
    /// </summary>
    private const float Apart = 0.95f, Past = 0.45f, Free = 0.3f;

    /// <summary>Directions to try: straight ahead first, then further and further aside.</summary>
    private static readonly float[] turns = [0, 12, -12, 24, -24, Aside, -Aside, 60, -60, 90, -90, 120, -120, 150, -150, 180];

    private bool isWaiting;
    private float rested;
    private SceneObject? call;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static FlowerMoment? Instance => Controls.Instance?.flower;

    private World World => player.World;

    /// <summary>From now on he must look down.</summary>
    /// <param name="isNew">He has not waited for it before.</param>
    public void Begin(bool isNew = true)
    {
        player.StartRoutine(Run(isNew));
        player.hints.SetHelpPage(HelpPage);
        PlaceTask.Instance.Mark("Wait");
    }

    /// <summary>
    /// Waits until the player looks down, or stands still until the flower comes to him. She points at the grass, and says what to do only
    /// to whoever has long found nothing new to look at.
    /// </summary>
    private IEnumerator<Wait> Run(bool isNew)
    {
        var hasWondered = false;
        if (isNew)
        {
            yield return Wait.Seconds(5);
            // Only to whoever walks about. Who stands still already does what he is told, and need not wait for a line.
            hasWondered = Wonder();
            if (hasWondered)
                yield return Wait.Seconds(3);
        }
        isWaiting = true;
        call = World.Templates.Create(FlowerCall.Template);
        player.hints.Set("Stage");
        var search = new Exploring(player);
        while (search.Stuck < Tells)
        {
            yield return Wait.Seconds(Step);
            if (!isWaiting)
                yield break;
            search.Pass(Step);
            hasWondered |= search.Stuck > Wonders && Wonder();
        }
        for (var time = 0; isWaiting; time++)
        {
            InGameUIManager.Instance.PlayDialog([Hint], canRepeat: true);
            // Whom the line has not helped is told what to do.
            if (time == 1)
                PlaceTask.Instance.Mark("LookDown");
            yield return Wait.Seconds(TellsAgain);
        }

        bool Wonder()
        {
            if (hasWondered || player.StandsStill)
                return false;
            InGameUIManager.Instance.PlayDialog([Pacing], canRepeat: true);
            return true;
        }
    }

    /// <summary>It grows where he looks, once he has stopped: it would be behind him before he saw it.</summary>
    public void Check()
    {
        if (!isWaiting || !player.StandsStill || GazeOnGround() is not { } place)
        {
            rested = 0;
            return;
        }
        rested += World.Time.Delta;
        if (rested >= Rests && FindSeen([MathF.Max(Distance, Vector3.Distance(place, player.Feet with { Y = place.Y })), .. inView]) is { } seen)
            Come(seen);
    }

    /// <summary>Where he looks down to the ground before him.</summary>
    private Vector3? GazeOnGround()
    {
        var view = player.view.Camera.Object;
        return player.view.Head.WorldAngles.X is > 35 and <= 90
            && World.Physics.RayCast(view.Position, view.Forward, 2.5f, out var hit, player.m_groundCheckLayerMask) && hit.Object.Name == Ground ? hit.Point : null;
    }

    /// <summary>Whoever stands still for long need not look down: it comes to where he looks. Null where there is no place that he sees.</summary>
    public Vector3? InView => FindSeen(inView);

    /// <summary>The free place at that distance that is least aside from where he looks.</summary>
    public Vector3? Around(float ahead) => FindPlaces(ahead, 180).Cast<Vector3?>().FirstOrDefault();

    public void Come(Vector3 place)
    {
        if (isWaiting)
            Plant(place);
        isWaiting = false;
    }

    /// <summary>Grows the flower in front of the player. False when there is no free ground around him.</summary>
    public bool Grow()
    {
        if ((FindSeen([Distance]) ?? Around(Distance)) is not { } place)
            return false;
        Plant(place);
        return true;
    }

    private void Plant(Vector3 place)
    {
        InGameUIManager.Instance.CancelPlayRequestForDialogs([Pacing, Hint]);
        // When he has seen it.
        InGameUIManager.Instance.PlayDialog(["PlayerLooksDown1"], delay: 1, canRepeat: true);
        var flower = World.Templates.Create("Templates/Activable/Flower");
        flower.Position = place - new Vector3(0, 0.1f, 0);
        flower.Rotation = player.player.Rotation * Angles.FromEuler(0, -90, 0);
        flower.SetActive(true);
        flower.Get<FlowerController>()?.Spawn();
        PlaceTask.Instance.Mark("Flower");
        call?.Destroy();
        player.hints.RemoveHelpPage();
        player.hints.Clear();
        player.lessons.HideHint();
    }

    private Vector3? FindSeen(float[] distances) => distances.SelectMany(ahead => FindPlaces(ahead, Aside)).Where(IsInPicture).Cast<Vector3?>().FirstOrDefault();

    /// <summary>Whoever looks ahead sees its head, and whoever looks straight down its foot.</summary>
    private bool IsInPicture(Vector3 place) =>
        player.view.Camera.Frames(place) || player.view.Camera.Frames(place + new Vector3(0, room.Y, 0));

    /// <summary>The flower must be reachable, not inside a desk or behind the curtain, or the story couldn't go on.</summary>
    private IEnumerable<Vector3> FindPlaces(float ahead, float aside)
    {
        var (body, layers) = (player.player, player.m_groundCheckLayerMask);
        foreach (var turn in turns)
        {
            if (MathF.Abs(turn) > aside)
                break;
            var above = body.ToWorld(Vector3.Transform(new Vector3(0, 0, ahead), Angles.FromEuler(0, turn, 0)));
            if (!World.Physics.RayCast(above, -body.Up, 2, out var ground, layers, hitTriggers: false) || ground.Object.Name != Ground)
                continue;
            var middle = ground.Point + new Vector3(0, room.Y + 0.1f, 0);
            if (!World.Physics.BoxOverlaps(middle, room, body.Rotation, layers, hitTriggers: false) && IsApart(ground.Point) && IsOpenTo(middle))
                yield return ground.Point;
        }
    }

    /// <summary>Neither beside a desk nor behind it, also where he could look over it.</summary>
    private bool IsApart(Vector3 place)
    {
        var feet = player.Feet with { Y = place.Y };
        var (way, far) = (Vector3.Normalize(place - feet), Vector3.Distance(place, feet));
        return World.All<InterrupteurController>().Select(desk => desk.Object).Concat(World.All<BlocScript>().Select(thing => thing.Object)).All(thing =>
        {
            var at = thing.Position with { Y = place.Y };
            return Vector3.Distance(at, place) >= Apart && Vector3.Distance(at, feet + way * Math.Clamp(Vector3.Dot(at - feet, way), 0, far)) >= Past;
        });
    }

    private bool IsOpenTo(Vector3 middle)
    {
        var eye = player.view.Camera.Object.Position;
        var side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, middle - eye)) * Free;
        return IsOpen(middle - side) && IsOpen(middle + side);

        bool IsOpen(Vector3 edge) => !World.Physics.LineCast(eye, edge, player.m_groundCheckLayerMask, hitTriggers: false);
    }
}
