/*
 * Drives a simulated player through the stage scenes and checks when the flower appears, where it
 * stands and what it sets off. Most tests enter Room1, call SetPlayerMustLookDown(true) to start
 * the waiting, let time go by with Pass or PassUntil, and then look the flower up by name in the
 * world. Where the wait is not the point, Grow is called directly. Pressing E on the flower and
 * letting 14 pass must leave the curtain without its barrier.
 */
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>On the stage a flower grows for whoever stands still or looks down.</summary>
public sealed class Chapter5FlowerTests : Chapter5Test
{
    /// <param name="seesCinematics">Some want none: what they bring must come all the same.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheStageOpensToWhoStandsStillAndLooksDown(bool seesCinematics)
    {
        OptionsController.disableCutscenes = !seesCinematics;
        Enter("Start");
        Assert.True(robot.Player.soulEffects.IsActive);
        player.PlayStage();
        Assert.False(robot.Player.soulEffects.IsActive);
        // No Pass comes after Enter in this test, so the task is shown at once rather than waited
        // for.
        PlaceTask.Instance.ShowNow();
        Assert.Contains(World.All<ObjectiveEntryController>(), task => task.currentlyDisplayed && task.Object.GetAllInChildren<Label>().Any(label => label.Text.Contains("Choose a way", StringComparison.OrdinalIgnoreCase)));
    }

    [Fact]
    public void TheFlowerGrowsBesideADeskThatStandsInItsPlace()
    {
        Enter("Room1");
        var desk = Keepsakes.Desk(World.Find("LevelDesign/Stage")!, Natural.Wood);
        // The spot is 1.2 ahead in the player's own frame. Y is then replaced, so the desk's
        // height comes from the floor and not from his.
        desk.Position = robot.Player.Object.ToWorld(new Vector3(0, 0, 1.2f)) with { Y = Floor + 0.82f };
        desk.SetActive(true);
        robot.Pass(0.1f);
        Assert.True(robot.Player.flower.Grow());
        robot.Pass(1);
        var flower = World.Find("Flower")!;
        // Y is cleared on both sides, so a difference in height cannot pass for distance along the
        // ground.
        Assert.True(Vector3.Distance(flower.Position with { Y = 0 }, desk.Position with { Y = 0 }) > 0.5f);
        robot.LookAt(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        robot.Pass(0.4f);
        // The sign leaves it to be seen.
        var hud = InGameUIManager.Instance;
        var sign = hud.m_inGameUICamera.PageToScreen(hud.prompt.panel.Position);
        var head = robot.Player.view.Camera.WorldToScreen(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        // Sign and flower are compared in screen coordinates: on a display 1080 high, their
        // heights must differ by more than 86.4.
        Assert.True(hud.m_interactionObjectToFollow == flower && MathF.Abs(sign.Y - head.Y) > 0.08f * World.Display.Height, $"The sign is at {sign}, the flower at {head}");
        robot.Press(Key.E);
        robot.Pass(14);
        Assert.Null(World.Find("LevelDesign/Stage/Curtain/Barrier"));
    }

    /// <summary>
    /// He goes to the flower's very spot and then 2 beyond it along Z, so he looks back at it from
    /// the far side when he presses.
    /// </summary>
    [Fact]
    public void OneWalksOverTheFlower()
    {
        Enter("Room1");
        Assert.True(robot.Player.flower.Grow());
        robot.Pass(1);
        var flower = World.Find("Flower")!.Position;
        robot.WalkTo(flower.X, flower.Z);
        robot.WalkTo(flower.X, flower.Z + 2);
        // From behind it can be used, too.
        robot.LookAt(flower + new Vector3(0, 0.5f, 0));
        robot.Press(Key.E);
        robot.Pass(14);
        Assert.Null(World.Find("LevelDesign/Stage/Curtain/Barrier"));
    }

    [Fact]
    public void WhoPacesAndDoesNotLookDownIsToldTo()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.Pass(10);
        Assert.Equal("DynHint_Stage", Controls.GetDynamicHintID());
        Pace(IsTold, 80);
        // Pace asks its condition before the first step, so a line still playing would end the
        // second round at once.
        InGameUIManager.Instance.StopPlayingCurrentDialog();
        // What to do stands in his task only now.
        Assert.EndsWith("_Wait", InGameUIManager.Instance.CurrentTask);
        Pace(IsTold, 40);
        Assert.EndsWith("_LookDown", InGameUIManager.Instance.CurrentTask);
        // Nor is the line said to its end once he has done what it says.
        Assert.True(robot.Player.flower.Grow());
        // Nothing stops the dialogue by hand here and no Pass comes between, so Grow itself must
        // have ended the line.
        Assert.False(IsTold());
        Assert.False(Controls.HasDynamicHint());
    }

    /// <summary>The line says it all: it waits until he has long found nothing new.</summary>
    [Fact]
    public void WhoLooksAroundOnTheStageFindsOutByHimself()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.Pass(5);
        for (var place = 0; place < 9; place++)
        {
            // Nine places in three rows: place 0 is (-3, 4), place 4 is (0, 8), place 8 is (3,
            // 12). At each one, ten waits go by without the line.
            robot.WalkTo(place % 3 * 3 - 3, 4 + place / 3 * 4);
            for (var passed = 0; passed < 10; passed++)
            {
                robot.Pass(1);
                Assert.False(IsTold());
            }
        }
        // Now he only goes between two places he has already been to, (3, 4) and (-3, 4), and the
        // line has to come.
        Pace(IsTold, 80);
    }

    /// <summary>
    /// Without a dialogue controller or a clip the name is null, which counts as not told.
    /// </summary>
    private static bool IsTold() => InGameUIManager.Instance.dialogController?.Clip?.Name == "PlayerPacing2";

    /// <summary>
    /// Walks to and fro between x 3 and x -3 until the condition holds, and fails if it still does
    /// not after the given number of ways. The limit counts walks, not time, and a condition that
    /// already holds costs none.
    /// </summary>
    private void Pace(Func<bool> isOver, int most)
    {
        for (var way = 0; way < most && !isOver(); way++)
        {
            robot.WalkTo(way % 2 == 0 ? 3 : -3, 4);
            robot.Pass(0.5f);
        }
        Assert.True(isOver());
    }

    /// <summary>Where he stands still, something rises from the ground. It leads his eyes to where the flower grows.</summary>
    [Fact]
    public void LightRisesBeforeWhoeverStandsAndIsGoneOnceTheFlowerGrows()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        for (var time = 0; time < 2; time++)
        {
            PassUntil(() => Call() is { IsEmitting: true }, 25);
            var place = Call()!.Object.Position;
            Assert.InRange(Vector3.Distance(place, robot.Player.Feet), 1, 2);
            robot.WalkTo(time, 8 + 3 * time);
            // No Pass follows the walk, so the light must have gone out while he was under way.
            Assert.False(Call()!.IsEmitting);
        }
        PassUntil(() => Call()!.IsEmitting, 10);
        robot.LookAt(Call()!.Object.Position);
        robot.Pass(0.5f);
        Assert.NotNull(World.Find(Keepsakes.FlowerName));
        Assert.Null(Call());

        // Looked up anew on each call, so the null at the end means that it is gone from the
        // world.
        ParticleSystem? Call() => World.All<FlowerCall>().FirstOrDefault()?.Get<ParticleSystem>();
    }

    /// <summary>Where he sees it without looking down, also if he stands near the curtain.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(21.4f)]
    public void TheFlowerComesToWhoeverOnlyStandsBeforeTheCurtain(float ahead)
    {
        Enter("Room1");
        robot.Player.Object.Position = robot.Player.Object.Position with { Z = ahead };
        robot.Face(new(0, 40));
        robot.Player.SetPlayerMustLookDown(true);
        PassUntil(() => World.Find(Keepsakes.FlowerName) != null, 25);
        Assert.True(robot.Player.view.Camera.Frames(World.Find(Keepsakes.FlowerName)!.Position + new Vector3(0, 0.5f, 0)));
        robot.Pass(1);
        Assert.EndsWith("_Flower", InGameUIManager.Instance.CurrentTask);
        Assert.False(Controls.HasDynamicHint());
    }

    /// <summary>As he stands who has just put down what became a desk: neither behind it nor at its side would he notice a flower.</summary>
    [Theory]
    [InlineData("Log", 0)]
    [InlineData("Log", 25)]
    [InlineData("Box", 0)]
    [InlineData("Box", 25)]
    public void TheFlowerIsSeenByWhoeverStandsBeforeADesk(string thing, float down)
    {
        Enter("Room1");
        var things = World.All<BecomesDesk>(includeInactive: true).ToArray();
        // Both desks are set up in every case, each on the mark of its own kind and in the order
        // of things, so an index into things also finds the desk.
        var desks = things.Select(one => one.PlaceDesk(World.Find($"LevelDesign/Stage/{(one is LogController ? "Log" : "Box")} mark")!.Position)!).ToArray();
        var desk = desks[Array.FindIndex(things, one => one is LogController == (thing == "Log"))];
        // Yaw turns the offset round the desk: 0 puts him 0.8 before it, 90 and -90 put him 1.4
        // and 1 away at its two sides.
        foreach (var (yaw, away) in (ReadOnlySpan<(float, float)>)[(0, 0.8f), (90, 1.4f), (-90, 1)])
        {
            robot.Player.Object.Position = desk.Position + Vector3.Transform(new(0, 0.3f, -away), Angles.FromEuler(0, yaw, 0));
            robot.Pass(0.3f);
            // The point aimed at lies over the desk, lowered from eye level by away times the
            // tangent: at 1.4 and 25 degrees that is 0.65, at 0 degrees nothing.
            robot.LookAt(desk.Position with { Y = robot.Player.view.Head.Position.Y - away * MathF.Tan(down * Angles.ToRadians) });
            robot.Player.SetPlayerMustLookDown(true);
            PassUntil(() => World.Find(Keepsakes.FlowerName) != null, 25);
            var flower = World.Find(Keepsakes.FlowerName)!;
            var (eye, head) = (robot.Player.view.Camera, flower.Position + new Vector3(0, 0.5f, 0));
            Assert.True(eye.Frames(head, 0.15f), $"Seen from {yaw} it is at {eye.WorldToScreen(head)}");
            Assert.All(desks, one => Assert.True(Vector3.Distance(one.Position with { Y = 0 }, flower.Position with { Y = 0 }) > 0.9f));
            // Past its top, too, which is wider than what holds him up.
            var (toFlower, toDesk) = (Vector3.Normalize((head - eye.Object.Position) with { Y = 0 }), (desk.Position - eye.Object.Position) with { Y = 0 });
            // With a unit vector, the cross product gives how far the desk's middle lies from the
            // line of sight. A desk 1 away and 30 degrees aside gives 0.5 and passes; 25 degrees
            // gives 0.42 and fails.
            Assert.True(Vector3.Cross(toFlower, toDesk).Length() > 0.44f, $"Seen from {yaw} it is behind the desk");
            // Otherwise the next round would find this flower at once and judge it from the wrong
            // side.
            flower.DestroyNow();
        }
    }

    /// <summary>Close before a wall there is no room for it: the specks run to where there is, and it grows once he has turned.</summary>
    [Fact]
    public void WhoeverLooksAtAWallIsLedToTurn()
    {
        Enter("Room1");
        robot.Player.Object.Position = robot.Player.Object.Position with { X = 6.4f, Z = 10 };
        robot.Face(new(20, 10));
        robot.Player.SetPlayerMustLookDown(true);
        PassUntil(() => Specks() is { IsEmitting: true }, 12);
        var turns = new List<float>();
        for (var passed = 0f; passed < 15; passed += 0.1f)
        {
            robot.Pass(0.1f);
            var way = robot.Player.Object.ToLocal(Specks()!.Object.Position);
            // Zero is straight ahead and 90 is at his side, left and right alike: a local (1, 0,
            // 1) gives 45.
            turns.Add(MathF.Abs(MathF.Atan2(way.X, way.Z)) * Angles.ToDegrees);
        }
        Assert.Null(World.Find(Keepsakes.FlowerName));
        // The specks must have been both nearly before him and well to one side, which is what
        // draws his eyes round.
        Assert.True(turns.Min() < 15 && turns.Max() > 45, $"They run from {turns.Min()} to {turns.Max()}");
        robot.Face(new(robot.Player.Object.Position.X, 0));
        PassUntil(() => World.Find(Keepsakes.FlowerName) != null, 5);
        Assert.True(robot.Player.view.Camera.Frames(World.Find(Keepsakes.FlowerName)!.Position + new Vector3(0, 0.5f, 0)));

        ParticleSystem? Specks() => World.All<FlowerCall>().FirstOrDefault()?.Get<ParticleSystem>();
    }

    /// <summary>Behind a back it would only be found, not understood.</summary>
    [Fact]
    public void TheFlowerGrowsWhereHeLooksOnceHeHasStopped()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.Pass(6);
        robot.LookAt(robot.Player.Object.Position + robot.Player.Object.Forward * 1.2f - new Vector3(0, 0.9f, 0));
        robot.Grip.Hold(Robot.Actions.MoveForwards, true);
        robot.Pass(3);
        // He has looked at the ground all the while, so it is his walking that has to hold the
        // flower back.
        Assert.Null(World.Find(Keepsakes.FlowerName));
        robot.Grip.Hold(Robot.Actions.MoveForwards, false);
        PassUntil(() => World.Find(Keepsakes.FlowerName) != null, 1);
        var flower = World.Find(Keepsakes.FlowerName)!;
        // Looked at every 0.1 rather than once, so it may not leave his view while it comes up.
        for (var passed = 0f; passed < 1.5f; passed += 0.1f)
        {
            Assert.True(robot.Player.view.Camera.Frames(flower.Position + new Vector3(0, 0.3f, 0)));
            robot.Pass(0.1f);
        }
        // Whoever turns away and comes back sees it from afar, until he has touched it.
        Assert.True(flower.FindChild("Glimmer")!.Active);
        robot.LookAt(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        robot.Press(Key.E);
        robot.Pass(0.5f);
        Assert.False(flower.FindChild("Glimmer")!.Active);
    }

    [Fact]
    public void WhoStandsStillNeedNotWaitForALine()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.LookAt(robot.Player.Object.Position + robot.Player.Object.Forward * 0.1f - new Vector3(0, 1, 0));
        PassUntil(() => World.Find("Flower") != null, 5.5f);
        // This also passes when nothing is being said.
        Assert.NotEqual("PlayerPacing1", InGameUIManager.Instance.dialogController?.Clip?.Name);
    }
}
