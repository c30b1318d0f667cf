namespace Velorn.Tests;

/// <summary>The shortest round over as many bells of one colour as are needed to win, from where the player stands.</summary>
internal sealed class BellRound
{
    /// <summary>From here a hand reaches a bell.</summary>
    private const float ArmsLength = 1.9f, Comfortable = 1.3f;

    private readonly TownSurvey town;

    public BellRound(World world, TownSurvey town, XmasManager.BellType colour, Vector3 feet)
    {
        this.town = town;
        Bells = [.. world.All<Bell>().Where(bell => bell.type == colour)];
        Start = town.Nearest(feet);
        Stands = [.. Bells.Select(Stand)];
        var fromStart = town.MetresFrom(Start);
        var between = Stands.Select(town.MetresFrom).ToArray();
        (Order, Metres) = Shortest([.. Stands.Select(stand => fromStart[stand])], (from, to) => between[from][Stands[to]], XmasManager.Instance!.bellWinGoal);
    }

    public Bell[] Bells { get; }

    public int Start { get; }

    /// <summary>The place from which each is rung.</summary>
    public int[] Stands { get; }

    /// <summary>Which bells, one after the other.</summary>
    public IReadOnlyList<int> Order { get; }

    public float Metres { get; }

    private int Stand(Bell bell)
    {
        var places = town.Seeing(bell.Object, ArmsLength).ToArray();
        Assert.True(places.Length > 0, $"Nobody can ring the {bell.type} bell at {bell.Object.Position}");
        return places.MinBy(place => MathF.Abs(Vector3.Distance(town.Places[place] + new Vector3(0, 1.9f, 0), bell.Object.Position) - Comfortable));
    }

    /// <summary>Every way over so many of them, the best one for each set of bells and its last one.</summary>
    private static (IReadOnlyList<int> Order, float Metres) Shortest(float[] fromStart, Func<int, int, float> between, int count)
    {
        var stops = fromStart.Length;
        var best = new (float Metres, int Before)[1 << stops, stops];
        var (shortest, end) = (float.PositiveInfinity, (Been: 0, Last: -1));
        for (var been = 1; been < 1 << stops; been++)
        {
            for (var last = 0; last < stops; last++)
            {
                var before = been & ~(1 << last);
                best[been, last] = (before == 0 ? fromStart[last] : float.PositiveInfinity, -1);
                if (before == been)
                {
                    best[been, last] = (float.PositiveInfinity, -1);
                    continue;
                }
                for (var one = 0; one < stops; one++)
                {
                    if ((before & 1 << one) != 0 && best[before, one].Metres + between(one, last) is var metres && metres < best[been, last].Metres)
                        best[been, last] = (metres, one);
                }
                if (BitOperations.PopCount((uint)been) == count && best[been, last].Metres < shortest)
                    (shortest, end) = (best[been, last].Metres, (been, last));
            }
        }
        var order = new List<int>();
        while (end.Last >= 0)
        {
            order.Insert(0, end.Last);
            end = (end.Been & ~(1 << end.Last), best[end.Been, end.Last].Before);
        }
        return (order, shortest);
    }
}
