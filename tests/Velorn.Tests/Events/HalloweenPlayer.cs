namespace Velorn.Tests;

/// <summary>Somebody in the garden at night: he shoots the nearest pumpkin, backs away from it, and fetches clips.</summary>
internal sealed class HalloweenPlayer(World world, Robot robot) : ChapterPlayer(world, robot)
{
    private const float Reaction = 0.5f;

    private static readonly Vector2[] clips = [new(-5, -5), new(5, -5), new(5, 5), new(-5, 5)];

    private readonly Random random = new(5);
    private BoucingPumpkin? aimedAt;
    private Vector3 miss;
    private float sinceSeen;
    private float sinceShot;
    private int clip;

    public static HalloweenManager Night => HalloweenManager.Instance!;

    /// <summary>One frame of it.</summary>
    /// <param name="pause">Seconds from one shot to the next: how quick he is.</param>
    public void Play(float pause)
    {
        var feed = World.Input.Feed;
        sinceShot += 1 / 60f;
        feed.Release(MouseButton.Left);
        feed.Press(MouseButton.Right);
        var here = Player.Object.Position;
        var target = Night.allPks.Where(one => one.Exists()).MinBy(one => Vector3.Distance(one.Object.Position, here));
        if (Player.gunController!.currentAmmo <= 1 || target == null)
        {
            var way = clips[clip] - new Vector2(here.X, here.Z);
            if (way.Length() < 0.6f)
                clip = (clip + 1) % clips.Length;
            Robot.TurnTowards(new Vector3(way.X, 0, way.Y));
            feed.Press(Key.W);
            feed.Release(Key.S);
        }
        else
        {
            feed.Release(Key.W);
            if (target != aimedAt)
                (aimedAt, sinceSeen) = (target, 0);
            sinceSeen += 1 / 60f;
            var way = miss + target.Object.Position - Player.view.Head.Position;
            // It takes a moment to see it, and longer to have it in the sight.
            if (sinceSeen > Reaction)
                Robot.TurnTowards(way);
            if (way.Length() < 5)
                feed.Press(Key.S);
            else
                feed.Release(Key.S);
            if (sinceShot > pause && Vector3.Dot(Vector3.Normalize(way), Player.view.Head.Forward) > 0.999f)
            {
                feed.Press(MouseButton.Left);
                sinceShot = 0;
                // One shot in three goes past.
                miss = random.Next(3) == 0 ? new Vector3(0, 1.2f, 0) : default;
            }
        }
        JumpOverHands(here);
        Robot.Step();
    }

    /// <summary>Towards the hand that comes, so that he is over it at once.</summary>
    private void JumpOverHands(Vector3 here)
    {
        var feed = World.Input.Feed;
        foreach (var key in (ReadOnlySpan<Key>)[Key.Space, Key.A, Key.D])
            feed.Release(key);
        // The clock starts late.
        if (World.Find("LevelDesign/Garden/Dial/Hands") is not { } hands)
            return;
        var speed = hands.Get<Rotate>()!.speed.Y;
        foreach (var hand in hands.GetAllInChildren<Laser_H_Controller>())
        {
            var way = hand.Object.Forward;
            var left = (MathF.Atan2(here.X, here.Z) - MathF.Atan2(way.X, way.Z)) * Angles.ToDegrees;
            var metres = Angles.Difference(0, left) * Angles.ToRadians * new Vector2(here.X, here.Z).Length();
            if (metres is < -0.7f or > 1.6f)
                continue;
            feed.Press(Key.Space);
            // Against the clock.
            var back = Vector3.Normalize(new Vector3(-here.Z, 0, here.X)) * MathF.Sign(speed);
            feed.Press(Vector3.Dot(back, Player.Object.Right) > 0 ? Key.D : Key.A);
        }
    }
}
