/*
 * Checks the life of objects and components: the order of hooks, switching, destruction, messages,
 * look-ups, copies, calls by name and poses. The hook tests work through Teller, which writes each
 * hook it gets into the shared list and may then run a callback that disturbs the tree at just
 * that moment. Heard returns that list as one line of text and empties it, so each comparison
 * covers only what came since the last one. The log is cleared before each test, which lets error
 * counts start from zero.
 */
namespace Velorn.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    /// <summary>
    /// One Advance of this length brings exactly one fixed step in these tests, which the expected
    /// texts rely on.
    /// </summary>
    private const float Frame = 1 / 50f;

    private readonly World world = new();
    private readonly List<string> heard = [];

    public SceneTests() => Log.Clear();

    public void Dispose() => world.Dispose();

    private class Teller : Component
    {
        /// <summary>
        /// Tell fills this in the callback of Add. That has to run before OnCreate, since the very
        /// first hook already writes to the list.
        /// </summary>
        public List<string> Heard = null!;
        public string Name = "";
        public Action<string>? Then;

        protected internal override void OnCreate() => Say("create");
        protected internal override void OnEnable() => Say("enable");
        protected internal override void OnStart() => Say("start");
        protected internal override void OnFixedStep() => Say("fixed");
        protected internal override void OnFrame() => Say("frame");
        protected internal override void OnLateFrame() => Say("late");
        protected internal override void OnDisable() => Say("disable");
        protected internal override void OnDestroy() => Say("destroy");

        public void Ping() => Say("ping");
        /// <summary>
        /// Private and with the same name as the one above: a message with a number has to find
        /// this one, a message without one the other.
        /// </summary>
        private void Ping(int number) => Say("ping" + number);

        private void Say(string what)
        {
            // The word is noted before the callback runs, so a hook is on record even if the
            // callback throws or ends the object.
            Heard.Add(Name + what);
            Then?.Invoke(what);
        }
    }

    private Teller Tell(string name, SceneObject? parent = null, bool active = true, Action<string>? then = null) =>
        new SceneObject(name, parent, active).Add<Teller>(teller =>
            (teller.Heard, teller.Name, teller.Then) = (heard, name, then));

    private string Heard()
    {
        var all = string.Join(" ", heard);
        heard.Clear();
        return all;
    }

    [Fact]
    public void Hooks_run_in_order_and_all_are_created_before_any_starts()
    {
        // Inside Build the hooks wait until the whole function has run, then each component is
        // created and enabled in turn. Starting is left to the next Advance, where every phase
        // goes through both components before the next phase begins.
        world.Build(() =>
        {
            Tell("a-");
            Tell("b-");
        });
        Assert.Equal("a-create a-enable b-create b-enable", Heard());
        world.Advance(Frame);
        Assert.Equal("a-start b-start a-fixed b-fixed a-frame b-frame a-late b-late", Heard());
    }

    [Fact]
    public void A_tree_switched_on_creates_inside_the_call_and_starts_before_its_first_frame()
    {
        // Below an inactive parent not even the create hook runs. The teller is then switched on
        // and off twice, but is off during each Advance, so it never starts. Only the last Advance
        // finds it on, and start comes then, once, ahead of the first fixed step; create is not
        // repeated.
        var top = new SceneObject("Top", active: false);
        var teller = Tell("", top);
        world.Advance(Frame);
        Assert.Equal("", Heard());
        top.SetActive(true);
        Assert.Equal("create enable", Heard());
        top.SetActive(false);
        world.Advance(Frame);
        top.SetActive(true);
        teller.Enabled = false;
        world.Advance(Frame);
        Assert.Equal("disable enable disable", Heard());
        teller.Enabled = true;
        world.Advance(Frame);
        Assert.Equal("enable start fixed frame late", Heard());
    }

    [Fact]
    public void A_component_that_ends_its_object_while_created_is_never_enabled()
    {
        Teller? teller = null;
        // The callback needs the variable that Tell's result is assigned to, which works only
        // because Build holds the hooks back until the function is done. The callback also runs on
        // "destroy" and so ends the object a second time, which must change nothing. As it was
        // never enabled, no "disable" is heard either.
        world.Build(() => teller = Tell("", then: _ => teller!.Object.DestroyNow()));
        Assert.Equal("create destroy", Heard());
        Assert.False(teller.Exists());
        Assert.Null(world.Find(""));
    }

    [Fact]
    public void What_leaves_or_ends_in_a_hook_keeps_no_other_from_its_own()
    {
        // With the parent inactive, all variables are assigned before any hook runs. Switching it
        // on walks the tree while the hooks change it: the first child ends, the second moves out,
        // and the third loses a component that stands before the one at work. A walk that counted
        // on fixed places would then pass over "d-".
        var top = new SceneObject("Top", active: false);
        Teller ending = null!, leaving = null!;
        ending = Tell("a-", top, then: what => { if (what == "create") ending.Object.DestroyNow(); });
        leaving = Tell("b-", top, then: what => { if (what == "enable") leaving.Object.SetParent(null); });
        var last = new SceneObject("Last", top);
        last.Add<ScaleTween>();
        last.Add<Teller>(remover => (remover.Heard, remover.Name, remover.Then) =
            (heard, "c-", _ => last.RemoveTween<ScaleTween>()));
        last.Add<Teller>(after => (after.Heard, after.Name) = (heard, "d-"));
        top.SetActive(true);
        Assert.Equal("a-create a-destroy b-create b-enable c-create c-enable d-create d-enable", Heard());
    }

    [Fact]
    public void What_is_let_go_before_the_end_lives_on_and_what_has_ended_cannot_be_hung_up_again()
    {
        var hand = Tell("hand-");
        var cube = new SceneObject("Cube", hand.Object);
        var finger = new SceneObject("Finger", hand.Object);
        // Disabling comes before the children are ended, so the cube can still be saved. By the
        // time of "destroy" it is too late for the finger, which ends along with the hand.
        hand.Then = what =>
        {
            if (what == "disable")
                cube.SetParent(null);
            if (what == "destroy")
                finger.SetParent(null);
        };
        hand.Object.DestroyNow();
        Assert.Same(cube, world.FindAny("Cube"));
        Assert.False(finger.Exists());
        finger.SetParent(cube);
        Assert.Null(world.FindAny("Finger"));
    }

    [Fact]
    public void A_disabled_component_still_gets_messages_calls_and_routines()
    {
        var teller = Tell("");
        teller.Enabled = false;
        heard.Clear();
        // The call is due after 0.03 s: one frame brings 0.02, the second 0.04, so "ping" follows
        // "ping7". Disabling the component only stops its frame hooks, whereas an inactive object
        // gets no messages at all.
        teller.CallLater("Ping", 0.03f);
        teller.Object.Send("Ping", 7);
        world.Advance(Frame);
        world.Advance(Frame);
        Assert.Equal("ping7 ping", Heard());
        teller.Object.SetActive(false);
        teller.Object.Send("Ping");
        Assert.Equal("", Heard());
    }

    [Fact]
    public void Destruction_waits_for_the_end_of_the_frame()
    {
        var teller = Tell("");
        world.Advance(Frame);
        heard.Clear();
        teller.Object.Destroy();
        teller.Object.Send("Ping");
        Assert.True(teller.Exists());
        world.Advance(Frame);
        Assert.Equal("ping fixed frame late disable destroy", Heard());
        Assert.False(teller.Exists());
        Assert.False(teller.Object.Exists());
    }

    [Fact]
    public void An_error_in_one_component_is_logged_with_its_path_and_the_frame_goes_on()
    {
        var parent = new SceneObject("Room");
        Tell("bad-", parent, then: what =>
        {
            if (what == "frame")
                throw new InvalidOperationException("broken");
        });
        Tell("good-");
        world.Advance(Frame);
        world.Advance(Frame);
        Assert.Equal(2, heard.Count(line => line == "good-frame"));
        Assert.Equal(2, Log.ErrorCount);
        // Both failures are counted, but the same message appears only once among the recent
        // lines.
        Assert.Single(Log.Recent, line => line.Text.Contains("Room/bad-") && line.Text.Contains("broken"));
    }

    [Fact]
    public void Look_ups_by_path_name_tag_and_type()
    {
        var player = new SceneObject("Player", new SceneObject("PlayerContainer", new SceneObject("Character")));
        var hidden = new SceneObject("Label.Label", player, active: false);
        hidden.Add<Teller>(teller => teller.Heard = heard);

        Assert.Same(player, world.Find("Character/PlayerContainer/Player"));
        Assert.Same(player, world.Find("Player"));
        // The inactive page comes first among the children, so a look-up by path must pass over it
        // and go on to its active namesake.
        _ = new SceneObject("Page", player, active: false);
        var page = new SceneObject("Page", player);
        Assert.Same(page, world.Find("Character/PlayerContainer/Player/Page"));
        Assert.Null(world.Find("Label.Label"));
        Assert.Same(hidden, world.FindAny("Label.Label"));
        Assert.Same(hidden, player.FindChild("Label.Label"));
        Assert.Null(world.First<Teller>());
        Assert.Same(hidden, world.First<Teller>(includeInactive: true)!.Object);
    }

    private sealed class Lamp : Component
    {
        public SceneObject? Shade;
        public SceneObject? Outside;
        public List<Lamp> Others = [];
        public EventList Pressed = new();
        public int Presses;
        public Routine? Blinking;
        /// <summary>
        /// Enumerates as 2, 1. A copy made by pushing the items in that order would come out upside
        /// down.
        /// </summary>
        public Stack<int> Colours = new([1, 2]);

        public void Press(int times) => Presses += times;
    }

    [Fact]
    public void A_copy_has_the_state_and_its_references_and_events_point_into_it()
    {
        var outside = new SceneObject("Outside");
        var lamp = new SceneObject("Lamp").Add<Lamp>();
        lamp.Shade = new SceneObject("Shade", lamp.Object);
        lamp.Outside = outside;
        lamp.Others.Add(lamp);
        lamp.Presses = 5;
        lamp.Pressed.Add(lamp, nameof(Lamp.Press), 2);
        var runTimeCalls = 0;
        lamp.Pressed.Listen(() => runTimeCalls++);

        // Calls whose target is null or has been destroyed are passed over without an error, and
        // those after them still run. The copy therefore gets 5 + 2 + 3 = 10 presses, all on
        // itself, while the listener added at run time is not copied.
        lamp.Pressed.Add(null!, "Press").Add(new SceneObject("Gone"), nameof(SceneObject.SetActive), false)
            .Add(lamp, nameof(Lamp.Press), 3);
        world.Find("Gone")!.DestroyNow();
        lamp.Blinking = lamp.StartRoutine(Blink());
        // Hanging the lamp below a parent of scale 2 keeps its size in the world. At local (1, 0,
        // 0) it then stands at (2, 3, 0). A copy without a parent takes over this world pose, a
        // copy with one the local position.
        lamp.Object.SetParent(new SceneObject("Ceiling") { Position = new Vector3(0, 3, 0), LocalScale = new Vector3(2) });
        lamp.Object.LocalPosition = new Vector3(1, 0, 0);

        var copy = lamp.Object.Copy().Get<Lamp>()!;
        copy.Pressed.Fire();

        Assert.Equal("Lamp(Clone)", copy.Object.Name);
        Assert.Same(copy.Object.Children[0], copy.Shade);
        Assert.Same(outside, copy.Outside);
        Assert.Same(copy, Assert.Single(copy.Others));
        Assert.Equal((10, 5, 0), (copy.Presses, lamp.Presses, runTimeCalls));
        Assert.Null(copy.Blinking);
        Assert.Equal([2, 1], copy.Colours);
        Assert.Equal((new Vector3(2, 3, 0), Vector3.One), (copy.Object.Position, copy.Object.LocalScale));
        Assert.Equal(new Vector3(1, 0, 0), lamp.Object.Copy(outside).LocalPosition);
        Assert.Equal(0, Log.ErrorCount);
    }

    private sealed class Wiring
    {
        public Wiring? Next;
        public SceneObject? Lamp;
        public int Volts;
    }

    private sealed class Fuse : Component
    {
        public Wiring First = new();
        public Wiring[,] Grid = new Wiring[1, 2];
        public List<Wiring> All = [];
        public List<Wiring>? SameAsAll;
        public Dictionary<string, (Wiring Wire, int Count)> Named = new(StringComparer.OrdinalIgnoreCase);
        public Material Paint = new();
        public World? Home;
        public Random Chance = new();
    }

    [Fact]
    public void A_copy_owns_its_data_and_shares_only_assets_and_the_world()
    {
        var fuse = new SceneObject("Fuse").Add<Fuse>();
        // One Wiring that points to itself is reached through a field, an array, a list and a
        // tuple in a dictionary. The copy must hold a single new Wiring in all these places, or
        // changing one would leave the others behind. Looking up "MAIN" shows that the dictionary
        // keeps its comparer.
        fuse.First.Next = fuse.First;
        fuse.First.Lamp = fuse.Object;
        fuse.Grid[0, 1] = fuse.First;
        fuse.All.Add(fuse.First);
        fuse.SameAsAll = fuse.All;
        fuse.Named["main"] = (fuse.First, 1);
        fuse.Home = world;

        var copy = fuse.Object.Copy().Get<Fuse>()!;
        copy.First.Volts = 12;

        Assert.Equal(0, fuse.First.Volts);
        Assert.Same(copy.Object, copy.First.Lamp);
        Assert.All([copy.First.Next!, copy.Grid[0, 1], copy.All[0], copy.Named["MAIN"].Wire],
            wire => Assert.Same(copy.First, wire));
        Assert.NotSame(fuse.All, copy.All);
        Assert.Same(copy.All, copy.SameAsAll);
        Assert.Equal((fuse.Paint, world, fuse.Chance), (copy.Paint, copy.Home, copy.Chance));
    }

    private sealed class Gate : Component
    {
        public string Last = "";

        /// <summary>
        /// The defaults cover a number, an enum and a struct. For the struct, reflection reports
        /// null as the default, which has to become a zero vector.
        /// </summary>
        public void Open(float width = 2, DayOfWeek day = DayOfWeek.Monday, Vector3 at = default) =>
            Last = $"{width} {day} {at.X}";

        public void Lock(int code) => Last = $"whole {code}";
        public void Lock(float share) => Last = $"share {share}";
        public void Both(int a, int b) => Last = $"{a} {b}";
    }

    /// <summary>
    /// A whole number goes to the overload that takes one and is widened only where there is none.
    /// Nothing suits if the type does not fit, a parameter without a default is left over or the
    /// name is unknown; the expected text is null then.
    /// </summary>
    [Theory]
    [InlineData("Open", null, "2 Monday 0")]
    [InlineData("Open", 3, "3 Monday 0")]
    [InlineData("Open", 0.5f, "0.5 Monday 0")]
    [InlineData("Lock", 3, "whole 3")]
    [InlineData("Lock", 0.5f, "share 0.5")]
    [InlineData("Open", "wide", null)]
    [InlineData("Both", 1, null)]
    [InlineData("Close", null, null)]
    public void Calls_by_name_fill_in_defaults_and_widen_numbers_and_tell_when_nothing_suits(
        string method, object? argument, string? called)
    {
        var gate = new SceneObject("Gate").Add<Gate>();
        var wired = new EventList();
        if (argument == null)
            wired.Add(gate, method);
        else
            wired.Add(gate, method, argument);
        wired.Fire();
        Assert.Equal(called ?? "", gate.Last);

        gate.Last = "";
        if (argument == null)
            gate.Object.SendRequired(method);
        else
            gate.Object.SendRequired(method, argument);
        Assert.Equal(called ?? "", gate.Last);
        // One error for the event and one for the message: both ways have to report it.
        Assert.Equal(called == null ? 2 : 0, Log.ErrorCount);
    }

    private static IEnumerator<Wait> Blink()
    {
        // It never ends, so the routine is surely still running when its lamp is copied.
        while (true)
            yield return Wait.NextFrame;
    }

    [Theory]
    [InlineData(0, 90, 0)]
    [InlineData(0, 270, 0)]
    [InlineData(30, 90, 45)]
    [InlineData(350, 12.5, 180)]
    public void Angles_read_back_as_they_were_set(float x, float y, float z)
    {
        var turned = new SceneObject("Turned") { LocalAngles = new Vector3(x, y, z) };
        var read = turned.LocalAngles;
        Assert.Equal(y, read.Y, 1e-4);
        // Quarter turns must come back exactly, without the tolerance above. 270 and 350 also show
        // that angles are not read as negative ones.
        if (y is 90 or 270)
            Assert.Equal(y, read.Y);
        Assert.Equal((x, z), (MathF.Round(read.X, 3), MathF.Round(read.Z, 3)));
    }

    [Theory]
    [InlineData(90, 30, 70)]
    [InlineData(-90, 200, 15)]
    [InlineData(89.99f, 30, 70)]
    public void Looking_straight_up_or_down_the_angles_still_give_the_same_rotation(float x, float y, float z)
    {
        var rotation = Angles.FromEuler(x, y, z);
        var again = Angles.FromEuler(Angles.ToEuler(rotation));
        // Straight up or down, yaw and roll turn about the same axis, so many angles mean one
        // rotation and only the rotations can be compared. A quaternion and its negative are the
        // same rotation too, hence the absolute value.
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(rotation, again)), 1e-5);
    }

    [Fact]
    public void A_positive_yaw_turns_right_and_a_positive_pitch_looks_down()
    {
        var eye = new SceneObject("Eye") { LocalAngles = new Vector3(0, 90, 0) };
        Assert.True(Vector3.Distance(eye.Forward, Vector3.UnitX) < 1e-5f);
        eye.LocalAngles = new Vector3(90, 0, 0);
        Assert.True(Vector3.Distance(eye.Forward, -Vector3.UnitY) < 1e-5f);
    }

    [Fact]
    public void A_new_parent_leaves_the_pose_in_the_world()
    {
        var parent = new SceneObject("Parent")
        {
            Position = new Vector3(3, 1, -2), LocalAngles = new Vector3(20, 70, 5), LocalScale = new Vector3(2),
        };
        var child = new SceneObject("Child") { Position = new Vector3(1, 2, 3), LocalAngles = new Vector3(0, 15, 0) };
        child.SetParent(parent);
        // Moving the parent by one proves that the child really hangs on it: (1, 2, 3) becomes (2,
        // 2, 3), though turn and scale in the world stay its own. Below, a parent that would
        // become its own grandchild is refused.
        parent.Position += Vector3.UnitX;
        Assert.True(Vector3.Distance(child.Position, new Vector3(2, 2, 3)) < 1e-4f);
        Assert.Equal(15, child.WorldAngles.Y, 1e-2);
        Assert.Equal(1, child.WorldScale.X, 1e-4);
        Assert.Throws<ArgumentException>(() => parent.SetParent(child));
    }
}
