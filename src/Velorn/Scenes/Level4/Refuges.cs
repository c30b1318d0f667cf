namespace Velorn.Scenes.Level4;

/// <summary>
/// The places where no horse comes: before the gate, in the bay across the lane from it, and in the middle. Whoever was hit wakes in the
/// last one he had reached.
/// </summary>
internal static class Refuges
{
    /// <summary>Nearer to the middle than this, one has gone in through the inner gate.</summary>
    private const float Inside = 4.7f;

    /// <summary>The angles at which a horse comes to the bay, and has passed it.</summary>
    private const float BayStart = (Carousel.BayFrom - 0.5f) * Carousel.Step, BayEnd = (Carousel.BayTo - 0.5f) * Carousel.Step;

    /// <summary>In the order in which they are reached.</summary>
    public static Refuge[] Build(SceneObject room)
    {
        const float Porch = 2.2f;
        // He sees the gate, its signal, and the bowl beside them.
        var porchBowl = Healing.Font(room, new(1.6f, 0, 3.1f), low: new(-1.6f - Porch, 0, -4), high: new(Porch - 1.6f, 2, 1.6f));
        return
        [
            new(place => place.Length() > Carousel.SafeFrom, new(0, 0, 1 - Fair.Middle), default, porchBowl.GetInChildren<HealArea>(includeInactive: true),
                BuildRope(room, "Rope at the gate", Carousel.SafeFrom, Carousel.Sides / 2, Carousel.Sides / 2 + 1), (Carousel.Sides / 2 + 0.5f) * Carousel.Step),
            // Past its end he looks along the free lane.
            new(IsInBay, Carousel.Around(192, 4.3f), Carousel.Around(217, Carousel.Lane + 0.3f), BuildBay(room),
                BuildRope(room, "Rope", Carousel.Inner, Carousel.BayFrom, Carousel.BayTo), BayEnd),
            new(place => place.Length() < Inside && !IsInBay(place), Carousel.Around(0, 3.9f), default),
        ];

        // Whoever stops on the red sand right before it has made it, too: a horse throws him in, and not back to the gate.
        static bool IsInBay(Vector3 place) =>
            place.Length() is > Carousel.BayBack and < Carousel.Lane - Carousel.LaneHalf / 2
            && MathF.Atan2(place.X, place.Z) * Angles.ToDegrees is var angle && (angle < 0 ? angle + 360 : angle) is > BayStart and < BayEnd;
    }

    /// <summary>After a hit, behind a short blackout.</summary>
    public static void PutBack(SceneObject room, Controls player, Refuge refuge)
    {
        var height = new Vector3(0, room.ToLocal(player.Object.Position).Y, Fair.Middle);
        player.Object.Position = room.ToWorld(refuge.Wakes + height);
        player.place.TurnTo(room.ToWorld(refuge.Looks + height));
        player.guiController?.Blink();
        // In a moment of black nobody notices that he is somewhere else.
        InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.ThrownOff, InGameUIManager.NotificationColor.Red, 0.3f, 3);
    }

    /// <summary>A rope between the lane and a refuge, along some of its panels. It is only there after a hit.</summary>
    private static SceneObject BuildRope(SceneObject room, string name, float radius, int from, int to)
    {
        var rope = room.Group(name, new(0, 0, Fair.Middle));
        for (var i = from; i < to; i++)
        {
            var (start, end) = (Carousel.Post(radius, i), Carousel.Post(radius, i + 1));
            Vector3[] sagging = [.. Enumerable.Range(0, 7).Select(part => Vector3.Lerp(start, end, part / 6f) - new Vector3(0, part * (6 - part) * 0.014f, 0))];
            foreach (var up in (ReadOnlySpan<float>)[0.6f, 1.1f])
                rope.Fine("Cord", Forms.Tube(0.025f, sagging), [Palette.Vermilion], new(0, up, 0));
            var hold = rope.Barrier("Hold", new(-(end - start).Length() / 2, 0, -0.05f), new((end - start).Length() / 2, Tent.Height, 0.05f));
            hold.Layer = GameLayers.PlayerCollisionOnly;
            hold.LocalPosition = (start + end) / 2 + new Vector3(0, Tent.Height / 2, 0);
            hold.LocalAngles = new(0, MathF.Atan2(start.Z - end.Z, end.X - start.X) * Angles.ToDegrees, 0);
        }
        rope.SetActive(false);
        return rope;
    }

    /// <summary>
    /// A calm place across the lane from the entrance: whoever runs straight in is safe there. It is longer on the side to which the
    /// horses run.
    /// </summary>
    /// <returns>A bowl that heals.</returns>
    private static HealArea BuildBay(SceneObject room)
    {
        var (boards, line) = (new MeshBuilder(), new MeshBuilder());
        for (var i = Carousel.BayFrom; i < Carousel.BayTo; i++)
        {
            Carousel.AddPanel(boards, i, Carousel.BayBack, Carousel.BayFront);
            Carousel.AddPanel(line, i, Carousel.BayFront - 0.1f, Carousel.BayFront);
        }
        room.Fine("Bay", boards.Build("Floor of the bay", isMeasured: false), [Carousel.Carpet], new(0, 0.012f, Fair.Middle));
        // Green, as all that heals: it does so up to this line.
        room.Fine("Bay's edge", line.Build("Edge of the bay", isMeasured: false), [Palette.Green], new(0, 0.016f, Fair.Middle));
        room.Shine(Carousel.At(190, 4.2f) + new Vector3(0, 2.3f, 0), Palette.GreenLight, 0.8f, 4, 0.6f);
        // In the bay's own axes, its long side along x.
        return Healing.Font(room, Carousel.At(166, 3.95f), (BayStart + BayEnd) / 2, new(-0.95f, 0, -0.75f), new(3.85f, 2, 1.15f)).GetInChildren<HealArea>(includeInactive: true)!;
    }
}
