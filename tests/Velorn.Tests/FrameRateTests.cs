using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>
/// Nothing counts per picture: what one reaches in the game is the same on every display. Each line of the table measures one
/// thing, which is done anew at each frame rate.
/// </summary>
public sealed class FrameRateTests : GameTest
{
    /// <summary>By so much of the smallest figure they may differ.</summary>
    private const float Tolerance = 0.03f;

    private static readonly int[] rates = [30, 60, 144, 240];

    private static readonly Dictionary<string, Func<FrameRateTests, float>> figures = new()
    {
        ["metres along a wall into which a belt presses him"] = test => test.WalkAlongTheBelt(),
        ["metres along a wall into which he walks"] = test => test.WalkIntoTheWall(),
        ["metres through a gate whose post he touches"] = test => test.WalkThroughTheGate(),
        ["metres in a jump that the jetpack takes over"] = test => test.JumpIntoFlight(),
        ["seconds from the bar's first beat to a press's blow, after a minute"] = test => test.ListenToThePress(),
        ["degrees that the flick of a finger turns the view"] = test => test.Flick(),
        ["degrees that the aim assist turns the view in a fifth of a second"] = test => test.BePulled(),
        ["units that a thrown list moves"] = test => test.ThrowList(restsFor: 0),
        ["units that a list moves that is held still before it is let go"] = test => test.ThrowList(restsFor: 0.2f),
        ["seconds in which a warm place gives 45 points of health"] = test => test.WarmUp(),
    };

    /// <summary>Empty but for its floor and the player, who looks along z.</summary>
    private SceneObject hall = null!;
    private int rate;

    public static TheoryData<string> Figures => [.. figures.Keys];

    private static Controls Player => Controls.Instance!;

    [Theory, MemberData(nameof(Figures))]
    public void IsTheSameOnEveryDisplay(string figure)
    {
        var measured = rates.Select(each =>
        {
            rate = each;
            Enter();
            return figures[figure](this);
        }).ToArray();
        Assert.True(measured.Max() <= measured.Min() * (1 + Tolerance), $"{figure}: " + string.Join(", ", rates.Zip(measured, (each, value) => $"{value:0.00} at {each}")));
    }

    private void Enter()
    {
        if (World.Scenes.All.Count == 0)
        {
            GameLayers.Apply(World.Physics);
            World.Scenes.Add("Hall", () => new Hall());
        }
        World.Scenes.Load("Hall");
        Play(new(), 1.5f);
        hall = World.Find("Hall")!;
    }

    /// <summary>At the frame rate that is being measured.</summary>
    private void Play(Recording recording, float seconds, Action? observe = null) => recording.Play(World, rate, seconds, observe);

    private float WalkAlongTheBelt()
    {
        hall.Barrier("Wall", new(2, 0, -5), new(2.3f, 3, 30));
        Belts.Build(hall, new(-2, 0.02f, 5), new(2, 0.02f, 5), 20, 2);
        Player.Object.Position = new(1.2f, 1.05f, 0);
        Play(new(), 1);
        Play(new Recording().Hold(Key.W, 0, 1.9f), 2.2f);
        return Player.Object.Position.Z;
    }

    private float WalkIntoTheWall()
    {
        hall.Barrier("Wall", new(-5, 0, 1), new(5, 3, 1.3f));
        Player.view.Yaw = 20;
        Play(new Recording().Hold(Key.W, 0, 5), 5.2f);
        return Player.Object.Position.X;
    }

    private float WalkThroughTheGate()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            hall.Barrier("Post", new(side * 0.65f - 0.05f, 0, 3), new(side * 0.65f + 0.05f, 3, 3.1f));
        Player.Object.Position = new(0.5f, 1.05f, 0);
        Play(new Recording().Hold(Key.W, 0, 1.9f), 2.2f);
        return Player.Object.Position.Z;
    }

    private float JumpIntoFlight()
    {
        Player.belongings.HasJetPack = true;
        var (floor, top) = (Player.Object.Position.Y, 0f);
        Play(new Recording().Hold(Key.Space, 0.1f, 1), 2.5f, () => top = MathF.Max(top, Player.Object.Position.Y - floor));
        return top;
    }

    private float ListenToThePress()
    {
        const float Bar = 2.8f;
        var (press, time, blow) = (Presses.Build(hall, new(10, 0, 10), new(2, 1.3f), 2.4f), 0f, 0f);
        var wasDown = false;
        Play(new(), 65, () =>
        {
            time += 1f / rate;
            var isDown = press.Object.Position.Y < 0.01f;
            if (isDown && !wasDown)
                blow = time;
            wasDown = isDown;
        });
        return blow % Bar;
    }

    private float Flick()
    {
        var before = Player.view.Yaw;
        Play(Swipe(new(1400, 500), new(2500, 0), 0.05f), 0.5f);
        return Player.view.Yaw - before;
    }

    /// <summary>Told a thousand times a second.</summary>
    /// <param name="speed">In pixels a second.</param>
    private static Recording Swipe(Vector2 from, Vector2 speed, float seconds, float restsFor = 0)
    {
        const float Start = 0.1f, Apart = 0.001f;
        var swipe = new Recording().At(Start, feed => feed.BeginTouch(1, from));
        for (var time = Apart; time <= seconds; time += Apart)
        {
            var place = from + speed * time;
            swipe.At(Start + time, feed => feed.MoveTouch(1, place));
        }
        return swipe.At(Start + seconds + restsFor, feed => feed.EndTouch(1));
    }

    private float BePulled()
    {
        OptionsController.autoAim = true;
        Player.gunController = GunController.Instance;
        var target = new SceneObject("Target") { Position = new(5, 1.7f, 8) };
        target.Add<BoxCollider>();
        Player.aimAssist.Offer(target, Player.view.Head.Position);
        var (before, pulled) = (Player.Object.WorldAngles.Y, 0f);
        while (pulled < 0.199f)
        {
            Play(new(), 1f / rate);
            pulled += Player.aimAssist.IsPulling ? 1f / rate : 0;
        }
        return Angles.Difference(before, Player.Object.WorldAngles.Y);
    }

    private float ThrowList(float restsFor)
    {
        var page = new SceneObject("Page");
        page.Add<InterfaceRoot>();
        var list = page.AddScrollView("List", new Vector2(800, 600));
        list.Content!.AddButton("Last", "", at: new Vector2(200, -9000));
        Play(new(), 0.1f);
        Play(Swipe(new(World.Display.Width / 2, World.Display.Height / 2 - 200), new(0, 2000), 0.2f, restsFor), 3);
        return list.Position.Y;
    }

    private float WarmUp()
    {
        const int Points = 45;
        var (place, time) = (new SceneObject("Warm place").Add<HealArea>(), 0f);
        Player.health.Points = 10;
        place.StartHeal();
        for (; Player.health.Points < 10 + Points; time += 1f / rate)
            Play(new(), 1f / rate);
        return time;
    }

    private sealed class Hall : Scene
    {
        public override void Build(World world)
        {
            new SceneObject("Utils").Add<Utils>();
            new SceneObject("GUI").Add<GUIController>();
            new SceneObject("Hall").Barrier("Floor", new(-50, -0.5f, -50), new(50, 0, 50));
            PlayerTemplate.Build(world, new(0, 1.05f, 0), player => player.guiController = world.First<GUIController>());
        }
    }
}
