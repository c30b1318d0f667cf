/*
 * Walks a simulated player over the hill in the TreeEnding scene and checks the ground, the lake,
 * the grass and the tune on the stones D, F, A, G and E. The SequenceSwitchController serves
 * twice: its object's position is the middle from which the places to stand are reckoned, and its
 * sequence index tells how many notes have been played rightly. ActivableController names the
 * switch that a press would reach. A test turns the player's gaze to a stone before it presses, as
 * the gaze decides which one is meant.
 */
using Velorn.Scenes.TreeEnding;

namespace Velorn.Tests;

/// <summary>The hill by the lake, with its tree and the stones that sing.</summary>
public sealed class Chapter5HillTests : Chapter5Test
{
    /// <summary>Whoever only walks on gets up to the stones, from wherever he looks at them.</summary>
    [Theory]
    [InlineData(-12)]
    [InlineData(0)]
    [InlineData(8)]
    [InlineData(15)]
    public void TheHillStopsNobody(float turn)
    {
        Enter("Start", "TreeEnding");
        var from = robot.Player.Object.Position;
        var ahead = Vector3.Transform(robot.Player.Object.Forward, Angles.FromEuler(0, turn, 0));
        robot.Face(new(from.X + ahead.X * 50, from.Z + ahead.Z * 50));
        World.Input.Feed.Press(Key.W);
        robot.Pass(2.6f);
        var way = robot.Player.Object.Position - from;
        // Height is left out: 13 in 2.6 asks for a mean speed of 5 over the ground, which anything
        // that holds him up would spoil.
        Assert.True((way with { Y = 0 }).Length() > 13, $"Stuck at {robot.Player.Object.Position}");
    }

    /// <summary>The water stops him, and no wall: he stands in it to his chest, and it carries him back when he gives up.</summary>
    [Theory]
    [InlineData(-1, -20)]
    [InlineData(-30, 20)]
    [InlineData(30, 34)]
    [InlineData(18, -3)]
    public void TheLakeGetsDeep(float x, float z)
    {
        Enter("Start", "TreeEnding");
        var player = robot.Player;
        var top = new Vector3(-1, 0, 20);
        // A unit vector from the top towards the case's point: (-1, -20) gives (0, 0, -1), so he
        // starts at (-1, 3, 5) and has a Pass of 1 to come to rest before he walks.
        var way = Vector3.Normalize(new Vector3(x, 0, z) - top);
        player.Object.Position = top + way * 15 + new Vector3(0, 3, 0);
        robot.Pass(1);
        robot.Face(new(x, z));
        World.Input.Feed.Press(Key.W);
        robot.Pass(8);
        var wet = player.Object.Position;
        Assert.InRange(wet.Y, -0.5f, 0.3f);
        Assert.InRange(player.view.Head.Position.Y, 0.25f, 1);
        World.Input.Feed.Release(Key.W);
        robot.Pass(3);
        // W is up by now, so the rise of more than 0.2 has to come without his walking.
        Assert.True(player.Object.Position.Y > wet.Y + 0.2f, $"From {wet} to {player.Object.Position}");
        // From as far out as he gets, he also walks back.
        World.Input.Feed.Press(Key.W);
        robot.Pass(5);
        robot.Face(new(top.X, top.Z));
        robot.Pass(1.5f);
        World.Input.Feed.Release(Key.W);
        Assert.True(player.Object.Position.Y > 1, $"He is at {player.Object.Position}");
    }

    [Fact]
    public void TheGrassLiesWhereOneHasWalkedAndRisesAgain()
    {
        Enter("Start", "TreeEnding");
        var trodden = World.Stage.Surroundings.Trodden;
        int Prints() => trodden.Count(print => print.W > 0.1f);
        robot.WalkTo(-1, 9);
        Assert.True(Prints() > 2, $"{Prints()} prints");
        var at = robot.Player.Object.Position;
        robot.Pass(3);
        // After 3 only one print is still above the limit. It is the first in the list and lies
        // exactly where he stands; a print keeps the world's Z in its Y.
        Assert.Equal((1, at.X, at.Z), (Prints(), trodden[0].X, trodden[0].Y));
    }

    /// <summary>Each sings its own note, long enough to turn to it, and is silent as soon as somebody plays himself.</summary>
    [Fact]
    public void TheStonesSingOneAfterTheOther()
    {
        Enter("Start", "TreeEnding");
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        robot.WalkTo(middle.X, middle.Z - 2.5f);
        robot.LookAt(World.Find("Buttons/Stone D")!.Position + new Vector3(0, 1.5f, 0));
        var (order, begun) = ("", new List<float>());
        robot.Watch = () =>
        {
            // Notes already heard are taken off, and the pattern wants exactly one new one: with
            // order at DF and A singing, next is A. Two new ones at once match nothing and are not
            // noted down.
            if ("DFAGE".Where(note => World.Find($"Buttons/Stone {note}/Song")?.Active == true).Except(order).ToArray() is not [var next])
                return;
            order += next;
            begun.Add(World.Time.Now);
            Assert.True(World.Find($"Buttons/Stone {next}/Glow")!.Active);
        };
        robot.Pass(7);
        Assert.Equal("DFAGE", order);
        Assert.All(begun.Zip(begun.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.7f, 1));
        robot.Watch = null;
        robot.LookAt(World.Find("Buttons/Stone D/Hollow")!.Position);
        robot.Press(Key.E);
        // Checked straight after the press, without a Pass, so the songs get no time to run out by
        // themselves.
        Assert.DoesNotContain("DFAGE", note => World.Find($"Buttons/Stone {note}/Song")?.Active == true);
    }

    /// <summary>
    /// The low stone is pressed while his eyes rest on it: it glows, but the hum holds back until
    /// he looks up to the stones behind.
    /// </summary>
    [Fact]
    public void TheTuneWaitsForWhoLooksElsewhere()
    {
        Enter("Start", "TreeEnding");
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        var shows = World.Find("Buttons")!.Get<ClipPlayer>()!;
        robot.WalkTo(middle.X - 2, middle.Z - 2.5f);
        robot.WalkTo(middle.X - 2, middle.Z);
        robot.LookAt(middle + new Vector3(0, 0.5f, 0));
        PassUntil(() => !shows.IsPlayingClip("Hum"), 8);
        robot.Press(Key.E);
        robot.Pass(1);
        Assert.Equal((false, true), (shows.IsPlayingClip("Hum"), World.Find("Buttons/Song stone/Glow")!.Active));
        robot.LookAt(middle + new Vector3(-0.7f, 1.5f, 3.5f));
        robot.Pass(0.6f);
        Assert.True(shows.IsPlayingClip("Hum"));
    }

    /// <summary>Nobody has to walk about between two notes.</summary>
    [Theory]
    [InlineData(-1.2f, -0.9f)]
    [InlineData(1.2f, -0.9f)]
    [InlineData(-1.2f, 0.4f)]
    [InlineData(1.2f, 0.4f)]
    [InlineData(0, -1.2f)]
    [InlineData(-4, -1)]
    [InlineData(4, -1)]
    [InlineData(0, -2.8f)]
    [InlineData(0, -3.6f)]
    public void TheTuneCanBePlayedFromOnePlace(float x, float z)
    {
        Enter("Start", "TreeEnding");
        var song = World.First<SequenceSwitchController>()!;
        var middle = song.Object.Position;
        // First to a place at least 2.5 before the middle, then straight in: z 0.4 goes by way of
        // -2.5, while for -3.6 both walks have the same end.
        robot.WalkTo(middle.X + x, middle.Z + MathF.Min(z, -2.5f));
        robot.WalkTo(middle.X + x, middle.Z + z);
        foreach (var (i, note) in "DFAGE".Index())
        {
            robot.LookAt(World.Find($"Buttons/Stone {note}/Hollow")!.Position);
            robot.Press(Key.E);
            robot.Pass(0.5f);
            // After the note with index i the count must be i + 1, so D gives 1. The last note may
            // show as completion instead of a count.
            Assert.True(song.IsCompleted || song.GetCurrentSequenceIndex == i + 1, $"{note} is not heard");
        }
        Assert.True(song.IsCompleted);
    }

    /// <summary>Whoever stands before the low stone and looks at it does not mean the one behind.</summary>
    [Theory]
    [InlineData(-1.2f, 0.4f)]
    [InlineData(-2, 0.3f)]
    [InlineData(-2, 0.9f)]
    [InlineData(-2.8f, 0.5f)]
    public void TheLowStoneGivesTheTune(float z, float height)
    {
        Enter("Start", "TreeEnding");
        Assert.Equal("Task_TreeEnding_Start", InGameUIManager.Instance.CurrentTask);
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        robot.WalkTo(middle.X, middle.Z + z);
        robot.LookAt(middle + new Vector3(0, height, 0));
        robot.Pass(0.3f);
        Assert.Equal("Song stone", ActivableController.Instance!.GetActiveSwitchScript()?.Object.Parent?.Name);
        // He has found what stands here.
        Assert.Equal("Task_TreeEnding_Start_Done", InGameUIManager.Instance.CurrentTask);
    }

    /// <summary>Also at its edge, where its neighbour's ring is as near as its own.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(-0.3f)]
    public void TheStoneInTheCrosshairIsMeant(float aside)
    {
        Enter("Start", "TreeEnding");
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        robot.WalkTo(middle.X + 2, middle.Z - 2.5f);
        robot.WalkTo(middle.X + 2, middle.Z - 0.5f);
        foreach (var note in "DFAGE")
        {
            foreach (var high in (ReadOnlySpan<float>)[0.3f, 0.8f, 1.9f])
            {
                // The point is given in the stone's own frame, so aside means the same on each
                // stone, however it is turned.
                robot.LookAt(World.Find($"Buttons/Stone {note}")!.ToWorld(new Vector3(aside, high, 0.2f)));
                robot.Pass(0.3f);
                Assert.Equal("Stone " + note, ActivableController.Instance!.GetActiveSwitchScript()?.Object.Parent?.Name);
            }
        }
    }

    /// <summary>
    /// Looks from 27 places, seven in each of four rows less one, and wants no view in which
    /// another stone or none is meant.
    /// </summary>
    [Fact]
    public void TheStoneInTheCrosshairIsMeantFromEverywhere()
    {
        Enter("Start", "TreeEnding");
        var sights = new Sights(World, [.. "DFAGE".Select(note => World.Find($"Buttons/Stone {note}/Slab")!)]);
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        foreach (var z in (ReadOnlySpan<float>)[-1.4f, 0.2f, 1.4f, 2.4f])
        {
            for (var x = -3f; x < 4; x++)
            {
                // This spot is 0.2 from the middle, where the low stone stands. Both values are
                // met exactly, as x goes in whole steps and z comes from the same literal.
                if (x == 0 && z == 0.2f)
                    continue;
                sights.From(Hill.On(middle.X + x, middle.Z + z));
            }
        }
        // Without the count of views, a run that looked at nothing would pass for want of misses.
        Assert.True(sights.Views > 500 && sights.OfAnother + sights.OfNone == 0, sights.ToString());
    }

    /// <summary>
    /// Reach is first set to 5, at which D is heard and F is not; at 7 the same press on F counts.
    /// </summary>
    [Fact]
    public void APressOnAStoneOutOfReachPlaysNoOther()
    {
        Enter("Start", "TreeEnding");
        var song = World.First<SequenceSwitchController>()!;
        robot.WalkTo(song.Object.Position.X - 1.2f, song.Object.Position.Z - 2.5f);
        robot.WalkTo(song.Object.Position.X - 1.2f, song.Object.Position.Z - 0.9f);
        ActivableController.Instance!.interactionDistance = 5;
        Touch('D');
        // His eyes rest on another one first.
        robot.LookAt(World.Find("Buttons/Stone G/Hollow")!.Position);
        // Gives G time to become the stone that is meant, so that a press on F which fell back to
        // it would show.
        robot.Pass(0.4f);
        Touch('F');
        Assert.Equal(1, song.GetCurrentSequenceIndex);
        Assert.False(song.IsBusy);
        ActivableController.Instance.interactionDistance = 7;
        Touch('F');
        Assert.Equal(2, song.GetCurrentSequenceIndex);

        // No Pass comes between look and press, so the press must be judged by the new gaze and
        // not by the former one.
        void Touch(char note)
        {
            robot.LookAt(World.Find($"Buttons/Stone {note}/Hollow")!.Position);
            robot.Press(Key.E);
            robot.Pass(0.5f);
        }
    }

    /// <summary>And laid down where one presses for nothing else, it can still be read.</summary>
    [Fact]
    public void OnePlaysTheStonesWithTheDrawingInHand()
    {
        Enter("Start", "TreeEnding");
        var song = World.First<SequenceSwitchController>()!;
        var book = World.All<BlocScript>().Find(thing => thing.isBook)!;
        // Both places are kept before he takes the book, as it no longer lies there afterwards.
        var (middle, place) = (song.Object.Position, book.Object.Position);
        robot.WalkTo(place.X, place.Z - 1.4f);
        robot.Take(book);
        // Round its rock.
        robot.WalkTo(place.X + 2, place.Z - 1.4f);
        robot.WalkTo(middle.X - 1.5f, middle.Z - 2.5f);
        robot.WalkTo(middle.X - 1.5f, middle.Z);
        foreach (var note in "DF")
        {
            robot.LookAt(World.Find($"Buttons/Stone {note}/Hollow")!.Position);
            robot.Pass(0.4f);
            robot.Press(Key.E);
            robot.Pass(0.5f);
        }
        // Both presses went to the stones, and neither laid the book down.
        Assert.Equal((2, true), (song.GetCurrentSequenceIndex, book.activated));

        // Close to a stone it is held closer, and drawn smaller with all that is on its pages.
        var look = book.m_defaultObject!;
        Assert.Equal(1, look.LocalScale.X);
        var stone = World.Find("Buttons/Stone F")!.Position;
        robot.WalkTo(stone.X + 0.4f, stone.Z - 0.9f);
        robot.LookAt(robot.Player.Object.Position + new Vector3(0, 0.7f, 5));
        robot.Pass(0.5f);
        Assert.InRange(look.LocalScale.X, 0.2f, 0.95f);
        // The same renderers under both means that nothing drawn hangs outside the part that is
        // scaled.
        Assert.Equal(look.GetAllInChildren<MeshRenderer>(), book.Object.GetAllInChildren<MeshRenderer>());
        robot.WalkTo(middle.X - 1.5f, middle.Z);

        var ahead = robot.Player.Object.Forward;
        robot.LookAt(robot.Player.Object.Position + ahead * 1.8f - new Vector3(0, 1, 0));
        robot.Pass(0.4f);
        robot.Press(Key.E);
        robot.Pass(2);
        Assert.False(book.activated);
        // Both limits allow about 26 degrees: the book lies flat, and its forward still points the
        // way he faced before he looked down.
        Assert.True(book.Object.Up.Y > 0.9f && Vector3.Dot(book.Object.Forward, ahead) > 0.9f, $"It lies turned by {book.Object.WorldAngles}");
    }
}
