/*
 * Puts one drawn hall through a row of mishaps, each given as a pair of actions: one makes it
 * happen, the other undoes it. The local Print repeats the pair over several rounds, keeps the
 * longest frame of each, and prints the middle of those. The actions reach the wall, windows,
 * boxes, machines and jets through properties that the scene fills while it is built, so loading
 * and settling have to come first.
 */
using Velorn.Templates;

namespace Velorn.Bench;

/// <summary>
/// The worst moments that things which break and burn have to offer: the longest frame while it happens. Beside the time
/// stands the processor's work shared out over all cores, which a busy machine leaves alone.
/// </summary>
internal static class BreakingFigures
{
    private const int Rounds = 3;

    public static void Take()
    {
        using var drawn = new DrawnWorld();
        // Made out here and not inside the factory, because the actions below need the very
        // instance that gets loaded.
        var hall = new Hall();
        drawn.Load("Hall", () => hall);
        drawn.Settle(40);

        // With both actions empty this gives the longest frame of an undisturbed hall, to hold the
        // others against.
        Print("nothing happens", () => { }, () => { });
        Print("a brick wall falls", () => hall.Wall!.OnShot(hall.Wall.Object.Position + Vector3.UnitY, Vector3.UnitZ), () => hall.Wall!.Unbreak());
        Print("three windows burst", () => Array.ForEach(hall.Panes, one => one.ExplosionOccured(one.Object.Position + new Vector3(0, 1, 3), 60)),
            () => Array.ForEach(hall.Panes, one => one.UnbreakInstant()));
        Print("ten cardboard boxes burst", () => Array.ForEach(hall.Boxes, box => box.Explode()), () => Array.ForEach(hall.Boxes, box => box.Unexplode()));
        Print("three generators explode", () => Array.ForEach(hall.Machines, one => one.Explode()), () => Array.ForEach(hall.Machines, one => one.ResetBeforeLoadInstant()));
        Print("four jets of fire", () => Array.ForEach(hall.Jets, jet => jet.TurnOn()), () => Array.ForEach(hall.Jets, jet => jet.TurnOff()));

        void Print(string name, Action happen, Action mend)
        {
            var (passed, worked) = (new List<double>(), new List<double>());
            for (var round = 0; round < Rounds; round++)
            {
                // Mending comes first, so each round starts from whole things. After the last
                // round the damage stays while the next entry is measured.
                mend();
                // These frames take up the cost of mending, which must not count as part of the
                // event.
                drawn.Frames(3);
                happen();
                var frames = drawn.Frames(12);
                // The longest time and the most work are sought separately and may come from
                // different frames. Of three rounds with 20, 31 and 90 ms the middle one, 31, is
                // printed, so a single disturbed round does no harm.
                passed.Add(frames.Max(one => one.Passed));
                worked.Add(frames.Max(one => one.Worked));
            }
            DrawnWorld.Print($"{name}, longest frame", Figures.Middle(passed), Figures.Middle(worked), "under 33 ms");
        }
    }

    private sealed class Hall : Scene
    {
        public DestructibleWall? Wall { get; private set; }
        public BreakableWindowController[] Panes { get; private set; } = [];
        public Destructible_Physics[] Boxes { get; private set; } = [];
        public GeneratorController[] Machines { get; private set; } = [];
        public FlameTrapController[] Jets { get; private set; } = [];

        public override void Build(World world)
        {
            new SceneObject("Utils").Add<Utils>();
            new SceneObject("GUI").Add<GUIController>();
            var hall = new SceneObject("Hall");
            hall.Block("Floor", new(-12, -1, -4), new(12, 0, 20), Palette.Floor, 0);
            Lamps.Strip(hall, new(0, 5, 6), 3);
            Wall = Brickwork.Build(hall, new(-5, 0, 9), new(6, 3.6f), new(2.4f, 2.4f));
            Panes = [.. Enumerable.Range(0, 3).Select(i => Windows.Build(hall, new(i * 3.2f, 0.4f, 8 + i), new(3, 2.6f)))];
            Boxes = [.. Enumerable.Range(0, 10).Select(i => Cardboard.Build(hall, new(i * 0.7f - 3, 0, 4), $"{i}", new(0.6f, 0.5f, 0.5f)))];
            Machines = [.. Enumerable.Range(0, 3).Select(i => Generators.Build(hall, new(i * 2.4f - 2.4f, 0, 6), 180))];
            Jets = [.. Enumerable.Range(0, 4).Select(i => Flames.Jet(hall, new(-6, 1, 5 + i), 90, 5))];
            // The jets are to begin unlit, so that fire belongs to their own figure alone.
            Array.ForEach(Jets, jet => jet.m_stateAtStart = false);
            PlayerTemplate.Build(world, new Vector3(0, PlayerTemplate.Height / 2 + 0.05f, 0));
        }
    }
}
