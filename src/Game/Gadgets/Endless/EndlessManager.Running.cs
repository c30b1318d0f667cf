namespace Velorn.Game.Gadgets;

using Kind = EndlessPart.Type;

/// <summary>What the runner sees and hears of his run: how far he is, the place of his best run, his pace, and a tune.</summary>
public sealed partial class EndlessManager
{
    private const float PaceOfCorner = 0.025f, FastestPace = 1.2f, Sprinting = 10;

    /// <summary>Metres from one announcement to the next.</summary>
    private const int Milestone = 100;

    /// <summary>Metres from which a beam outside the view is shown, and below the floor from which he has fallen.</summary>
    private const float Beside = 1.6f, Fallen = 1;

    /// <summary>Health for a whole tune.</summary>
    private const int Reward = 34;

    /// <summary>One is played for each room that was passed unhurt. The last one heals.</summary>
    public AudioClip[] notes = [];
    public AudioSource? voice;

    /// <summary>Played where the best run ended.</summary>
    public AudioClip? farthestSound;

    /// <summary>Louder the faster he runs.</summary>
    public AudioSource? wind;

    /// <summary>Copied to the place where the best run ended.</summary>
    public SceneObject? markOfBest;

    /// <summary>In metres.</summary>
    public int distance;
    public int best;

    private int laidLength;
    private int cleanRooms;
    private float healthBefore;
    private bool isFarthest;

    /// <summary>The run was sent to the leaderboard.</summary>
    private bool isCounted;

    private void BeginRun()
    {
        (distance, cleanRooms, isFarthest, isCounted) = (0, 0, false, false);
        Walk.Instance?.Pace = 1;
        healthBefore = PlayerHealth.Instance?.Points ?? 0;
        InGameUIManager.Instance.ShowEventScore(true);
        ShowDistance();
        AchievementsController.AskForBest(Leaderboards.Endless, own =>
        {
            if (!this.Exists())
                return;
            best = (int)own;
            ShowDistance();
            foreach (var part in allCurrentParts)
                MarkBest(part);
        });
    }

    /// <summary>Beams from the ceiling, into which he may run sideways.</summary>
    private void WarnOfBeamsBeside(Controls player)
    {
        float Metres(Laser_H_Controller beam) => ((beam.Object.Position - player.Object.Position) * new Vector3(1, 0, 1)).Length();
        var near = World.All<Laser_H_Controller>().Where(beam => MathF.Abs(beam.Object.Forward.Y) > 0.5f).MinBy(Metres);
        if (near != null && Metres(near) < Beside)
            InGameUIManager.Instance.PointTo(new InGameUIManager.Pointer(near.Object.Position, Theme.Vermilion, 1.3f));
    }

    private void ShowDistance() => InGameUIManager.Instance.ShowDistance(distance, best);

    private void Follow(Controls player)
    {
        var speed = player.walk.ReachedSpeed();
        if (wind != null)
            wind.Volume = Smoothing.MoveTowards(wind.Volume, MathF.Pow(MathF.Min(1, speed / Sprinting), 3), 1.5f * Time.Delta);
        WarnOfBeamsBeside(player);
        if ((currentPlayerPart ?? allCurrentParts.FirstOrDefault()) is { } here)
            World.Stage.Surroundings.FogColour = Colour.Lerp(World.Stage.Surroundings.FogColour, here.air, MathF.Min(1, 3 * Time.Delta));
        var metres = MetresTo(player.Object.Position);
        if (metres <= distance || !player.health.IsAlive)
            return;
        var isHundred = metres / Milestone > distance / Milestone;
        distance = metres;
        ShowDistance();
        if (isHundred)
        {
            InGameUIManager.Instance.Announce($"{metres / Milestone * Milestone} m", Theme.Bone);
            voice?.PlayOnce(notes.LastOrDefault());
        }
        if (isFarthest || best == 0 || distance <= best)
            return;
        isFarthest = true;
        voice?.PlayOnce(farthestSound);
        InGameUIManager.Instance.StressScore();
        InGameUIManager.Instance.Announce(Utils.GetLoc("EventNewBest"), Theme.Amber);
    }

    private int MetresTo(Vector3 place)
    {
        if (!currentPlayerPart.Exists())
            return (int)Math.Clamp(place.Z, 0, firstPlace.Z);
        var within = currentPlayerPart.Object.ToLocal(place);
        // Behind a corner the way leads aside.
        var along = within.Z + (currentPlayerPart.IsCorner ? MathF.Max(0, within.X * currentPlayerPart.Side) : 0);
        return currentPlayerPart.start + (int)Math.Clamp(along, 0, currentPlayerPart.length);
    }

    private void MarkBest(EndlessPart part)
    {
        var along = best - part.start;
        if (best == 0 || markOfBest == null || along < 0 || along >= part.length)
            return;
        var mark = markOfBest.Copy(part.Object);
        // In a corner only its first half is straight.
        (mark.LocalPosition, mark.LocalAngles) = (new Vector3(0, 0, part.IsCorner ? MathF.Min(along, 5) : along), default);
        mark.SetActive(true);
    }

    /// <summary>A room passed unhurt plays the next note of the tune.</summary>
    private void PlayOn()
    {
        if (PlayerHealth.Instance is not { } health || notes.Length == 0)
            return;
        cleanRooms = health.Points < healthBefore ? 0 : cleanRooms + 1;
        healthBefore = health.Points;
        if (cleanRooms == 0)
            return;
        voice?.PlayOnce(notes[(cleanRooms - 1) % notes.Length]);
        if (cleanRooms % notes.Length > 0)
            return;
        if (health.Points < health.Full)
            health.HealLittle(Reward);
        healthBefore = health.Points;
        InGameUIManager.Instance.StressScore();
    }

    private void RunFaster()
    {
        if (Walk.Instance is { } walk)
            walk.Pace = MathF.Min(FastestPace, walk.Pace + PaceOfCorner);
    }

    /// <summary>A run counts however it ends: by a death, by a new round, on the way to the menu, or with the program.</summary>
    private void Count()
    {
        if (isCounted || distance == 0)
            return;
        isCounted = true;
        AchievementsController.Instance.ReportLeaderboardScore(Leaderboards.Endless, distance);
    }

    protected override void OnDestroy() => Count();

    protected override void OnQuit() => Count();

    public void OnPlayerDeath()
    {
        Count();
        InGameUIManager.TellRound(InGameUIManager.Instance.roundLabel, $"{Leaderboards.Show(Leaderboards.Endless, distance)}\n{Utils.GetLoc("EventWhy_" + FindCause())}",
            InGameUIManager.ToBeat(Leaderboards.Endless, distance, best));
    }

    /// <summary>No room has both beams and saws.</summary>
    private string FindCause() =>
        Controls.Instance is not { } player || player.Object.Position.Y < -Fallen ? "Fall"
        : currentPlayerPart is { type: Kind.SAWS or Kind.JUMPS_AND_SAWS } ? "Saw" : "Beam";
}
