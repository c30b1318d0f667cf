namespace Velorn.Game.Player;

/// <summary>
/// Offers a hint when the player stands still for long or fails several times at the same puzzle.
/// Looking around, walking, carrying things and pressing buttons don't count as being stuck. Whoever gets to a new place or sets off
/// a switch for the first time has got further: his failures are forgotten.
/// </summary>
public sealed class StuckWatch : Component
{
    /// <summary>Seconds at a new puzzle that don't count: first he takes it in.</summary>
    private const float TakesIn = 45;

    /// <summary>The number of failures.</summary>
    private const int Tries = 4;

    /// <summary>Failures within this time, in seconds, count as one.</summary>
    private const float Attempt = 6;

    /// <summary>Seconds after a try or a step further in which he is not disturbed.</summary>
    private const float AtIt = 20;

    /// <summary>A place is new when it is this far from all others where he has stood, in metres.</summary>
    private const float Apart = 5;

    /// <summary>Seconds of standing still. Looking and walking about take them back, twice as fast.</summary>
    private const float Patience = 70;

    /// <summary>Below this speed, in degrees a second, he looks at one thing.</summary>
    private const float Gazing = 20;

    /// <summary>Fired each time he is found to be stuck, with the hint's sign.</summary>
    public EventList onStuck = new();

    /// <summary>The current puzzle.</summary>
    private static StuckWatch? current;

    private float stood, sinceFailure, sinceTry;
    private Vector3 gaze;

    /// <summary>Whether this is still the current puzzle.</summary>
    public bool IsAtHand => current == this;

    /// <summary>How many steps were finished when he last was at this puzzle, also before a death.</summary>
    public int Reached => Hurdle.Current.Place.Riddle == Object.Path ? Hurdle.Current.Place.Step : 0;

    /// <summary>Called after a death in the middle of this puzzle, with the number of finished steps.</summary>
    public Action<int>? Resumes { get; set; }

    /// <param name="step">The number of finished steps.</param>
    public void Begin(int step = 0)
    {
        if (current.Exists() && current != this)
            current.Enabled = false;
        current = this;
        if (Hurdle.Current.Place != (Object.Path, step))
            Hurdle.Current.Begin(Object.Path, step);
        // Where he begins, or wakes up, is no step further.
        if (Controls.Instance is { } player)
            Hurdle.Current.IsNew(player.Object.Position);
        (stood, sinceFailure, sinceTry) = (0, Attempt, AtIt);
        Enabled = true;
    }

    /// <summary>The puzzle is solved.</summary>
    public void End()
    {
        Enabled = false;
        if (Hurdle.Current.Place.Riddle == Object.Path)
            (Hurdle.Current.Place, Hurdle.Current.Failures) = (("", 0), 0);
    }

    /// <summary>The player has used something, so he is not stuck.</summary>
    public static void PlayerTried()
    {
        if (current.Exists())
            (current.stood, current.sinceTry) = (0, 0);
    }

    /// <summary>The player has set off a switch, by hand or with a shot.</summary>
    public static void PlayerSetOff(SceneObject thing)
    {
        PlayerTried();
        if (Hurdle.Current.SetOff.Add(thing.Path))
            Hurdle.Current.Failures = 0;
    }

    /// <summary>A failure: he died, lost a cube, was too late, or gave a wrong answer.</summary>
    public static void PlayerFailed()
    {
        if (!current.Exists() || !current.Enabled || current.sinceFailure < Attempt)
            return;
        current.sinceFailure = 0;
        Hurdle.Current.Failures++;
    }

    /// <summary>He has read a hint: counting starts again, for the next one.</summary>
    public static void PlayerReadHint()
    {
        (Hurdle.Current.Failures, Hurdle.Current.Spent, Hurdle.Current.IsTold) = (0, TakesIn, false);
        if (!current.Exists())
            return;
        current.stood = 0;
        current.Enabled = PuzzleHints.Instance is { HasNext: true };
    }

    /// <summary>Otherwise it would keep the whole level in memory until the next puzzle begins.</summary>
    protected override void OnDestroy()
    {
        if (current == this)
            current = null;
    }

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.CanControlCharacter())
            return;
        if (current != this)
        {
            Enabled = false;
            if (player.respawn.HasWoken && Hurdle.Current.Place.Riddle == Object.Path)
                Resumes?.Invoke(Hurdle.Current.Place.Step);
            return;
        }
        var hurdle = Hurdle.Current;
        sinceFailure += Time.Delta;
        sinceTry += Time.Delta;
        hurdle.Spent += Time.Delta;
        if (player.character.Grounded && hurdle.IsNew(player.Object.Position))
        {
            hurdle.Failures = 0;
            PlayerTried();
        }
        var isLookingAround = Vector3.Distance(player.view.Head.Forward, gaze) > Gazing * Angles.ToRadians * Time.Delta;
        gaze = player.view.Head.Forward;
        if (player.belongings.HoldsCube)
            stood = 0;
        else if (isLookingAround || !player.StaysInPlace)
            stood = MathF.Max(0, stood - 2 * Time.Delta);
        else if (hurdle.Spent > TakesIn)
            stood += Time.Delta;
        // In the air he is trying again, and may land in a new place.
        if (sinceTry < AtIt || !player.character.Grounded || stood < Patience && hurdle.Failures < Tries)
            return;
        Enabled = false;
        // After each further fall the sign alone tells of it.
        player.hints.Offer(isTold: !hurdle.IsTold);
        hurdle.IsTold = true;
        onStuck.Fire();
    }

    /// <summary>The current puzzle and the player's trouble with it. Kept after a death.</summary>
    private sealed class Hurdle
    {
        public static Hurdle Current => Profile.Current.Visit.Get<Hurdle>();

        /// <summary>The puzzle's name and its finished steps.</summary>
        public (string Riddle, int Step) Place { get; set; } = ("", 0);

        /// <summary>Where he has stood.</summary>
        private readonly List<Vector3> reached = [];

        /// <summary>The switches that he has set off.</summary>
        public HashSet<string> SetOff { get; } = [];

        public int Failures { get; set; }

        public float Spent { get; set; }

        /// <summary>He has been told in words that there is a hint.</summary>
        public bool IsTold { get; set; }

        public void Begin(string riddle, int step)
        {
            (Place, Failures, Spent, IsTold) = ((riddle, step), 0, 0, false);
            reached.Clear();
            SetOff.Clear();
        }

        /// <summary>Whether he stands there for the first time. From now on, it is known.</summary>
        public bool IsNew(Vector3 place)
        {
            foreach (var one in reached)
            {
                if (Vector3.DistanceSquared(one, place) < Apart * Apart)
                    return false;
            }
            reached.Add(place);
            return true;
        }
    }
}
