namespace Velorn.Scenes.Level4;

/// <summary>The lift in the carousel's middle, up to the attic. Its roof is the carousel's crown.</summary>
internal static class FairLift
{
    /// <summary>Half the width of its plate, and of the hole around it.</summary>
    public const float Plate = 1.6f, Hole = 1.72f;

    private const float Crown = 2.75f, Middle = Fair.Middle;

    /// <summary>Eight seconds for the view: longer, and people think that it is stuck.</summary>
    private const float Speed = 3.4f;

    public static (MovingPlatformController Lift, SceneObject Night) Build(SceneObject room, float rise)
    {
        Vector3 below = new(0, 0, Middle), above = new(0, rise, Middle);
        const float Beside = Hole + 0.35f;
        var lift = Platforms.Lift(room, new(2 * Plate, 2 * Plate), Speed, below, above,
            (new(Beside, 1.25f, Middle + 1.16f), 0), (new(Beside, rise + 1.25f, Middle + 1.16f), 0));
        foreach (var call in room.Children.Where(part => part.Name == "Call").ToArray())
            CallPost.Build(call, call.LocalPosition.Y < rise ? 0 : rise);
        // Whoever presses the button looks out at the city.
        var button = lift.Object.FindChild("Button")!;
        (button.LocalPosition, button.LocalAngles) = (button.LocalPosition with { X = 0, Z = 0.45f - Plate }, default);
        // The lift is the carousel's middle, and its roof moves with it.
        var pole = Plate - 0.14f;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            lift.Object.Fine("Pole", Shapes.Cylinder(0.03f, Crown, 10), [Palette.Brass], new(x * pole, Crown / 2, z * pole));
        // Above the tent, that side is open to the night.
        Walkways.Railing(lift.Object, new(-pole, 0, -pole), new(pole, 0, -pole));
        var bulbs = new MeshBuilder();
        for (var i = -4; i <= 4; i++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                bulbs.Add(Shapes.Sphere(0.045f, 8), new(i * pole / 4, Crown - 0.12f, side * (pole + 0.05f))).Add(Shapes.Sphere(0.045f, 8), new(side * (pole + 0.05f), Crown - 0.12f, i * pole / 4));
        lift.Object.Fine("Crown", Shapes.BevelledBox(2 * pole + 0.1f, 0.16f, 2 * pole + 0.1f, 0.04f), [Carriage.Paint], new(0, Crown, 0));
        // The player can't fly ahead of the lift.
        lift.Object.Barrier("Crown's hold", new(-pole, Crown - 0.08f, -pole), new(pole, Crown + 0.08f, pole));
        lift.Object.Fine("Bulbs", bulbs.Build("Crown bulbs", isMeasured: false), [Palette.Amber]);
        lift.Object.Shine(new(0, Crown - 0.4f, 0), Palette.AmberLight, 1.6f, 6, 0.8f).IsFixed = false;

        const float From = Tent.Height + 0.3f;
        var night = OverTheTent.Build(room, below, From, rise - 0.3f, lift.onActivate);
        var sky = OverTheTent.Sky(room, below, From, rise - 0.3f);
        lift.onActivate.Add(sky, nameof(SceneObject.SetActive), false);
        // Nearly up: until then the ride is what there is to do.
        room.Trigger("Above the tent", "Trigger", new(-Plate, rise - 4, Middle - Plate), new(Plate, rise - 2, Middle + Plate)).Add<TriggerScript>().onEnter.Listen(() => PlaceTask.Instance.End());
        lift.LightsTheWay(room, above + new Vector3(0, 2, Plate + 0.8f));
        // For players who start in the attic: the lift is up.
        room.LeftBehind().Listen(() => Platforms.StandAtEnd(lift));
        return (lift, night);
    }
}
