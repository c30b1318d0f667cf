/*
 * Builds the way out of the kiln hall: a flue over the kiln, a damper in the ceiling, a shaft with
 * a lift, and a bright terrace on top. Until the sockets report all cores inserted, the lift can't
 * be used, the damper is shut and only dim light falls through. That one event then frees the
 * lift, opens the damper, switches on the daylight, marks the task and starts a dialogue. Build
 * creates the parts first and connects them afterwards, since the handlers need the finished lift,
 * damper and lights.
 */
namespace Velorn.Scenes.Level2;

/// <summary>The lift up the chimney, which opens when all three cores are inserted, and the end of the chapter.</summary>
internal static class Chimney
{
    /// <summary>
    /// Half is half the shaft's inner width, so the opening is 3.8 square; ceiling, flue, damper
    /// and shaft all derive from it.
    /// </summary>
    private const float Half = 1.9f, T = Wall.Thickness, Rise = 18, Speed = 2.3f;
    /// <summary>
    /// Heights: Up is the underside of the hall's ceiling, Terrace the floor where the lift
    /// arrives, Top the shaft's upper end.
    /// </summary>
    private const float Up = Kiln.Height, Terrace = Kiln.Roof + Rise, Top = Terrace + 4;

    public static void Build(SceneObject room, PowerCoreSlotsGroup sockets)
    {
        // Everything in this group is measured from the kiln's middle. Only the ceiling is built
        // in the hall's own coordinates.
        var way = room.Group("Chimney", new(0, 0, Kiln.Middle));
        BuildCeiling(room);
        var dim = BuildFlue(way);
        BuildShaft(way);
        var damper = BuildDamper(way);
        // The platform is 3.4 wide in a shaft of 3.8, which leaves 0.2 on each side. It travels
        // 17.7, from 0.3 above the kiln's roof to the terrace.
        var lift = Platforms.Lift(way, new(3.4f, 3.4f), Speed, new(0, Kiln.Roof + 0.3f, 0), new(0, Terrace, 0),
            (new(3.4f, Kiln.Roof + 1.2f, 0), -90), (new(1.6f, Terrace + 1.2f, Half + T), 0));
        lift.LightsTheWay(way, new(0, Terrace + 2.2f, Half + T));
        // Its western face, x 3.4, is where the lift's first control sits, 1.2 above the roof;
        // move both together.
        way.Block("Call post", new(3.4f, Kiln.Roof, -0.17f), new(3.56f, Kiln.Roof + 1.5f, 0.17f), Palette.Casing, 0.03f);
        way.Detail("Call foot", Shapes.BevelledBox(0.4f, 0.08f, 0.5f, 0.02f), Palette.Casing, new(3.5f, Kiln.Roof + 0.04f, 0));
        way.Detail("Call line", Shapes.BevelledBox(0.02f, 1.2f, 0.05f, 0.006f), Palette.WornBrass, new(3.565f, Kiln.Roof + 0.8f, 0));
        way.Block("Step", new(-2.3f, Kiln.Roof, -2.3f), new(2.3f, Kiln.Roof + 0.02f, 2.3f), Palette.Casing, 0.005f);

        // Found by name: if the lift's child were called something else, building the level would
        // fail here.
        var button = lift.Object.FindChild("Button")!.Get<InterrupteurController>()!;
        // Whoever flies up and steps on it while the kiln is cold can't start it: the damper is shut, and the button dark.
        lift.waitsForPlayer = false;
        button.IsNowUnusable();
        // "Open" is the name of the clip made in BuildDamper and has to match it.
        sockets.onAllInserted.Add(lift, nameof(MovingPlatformController.IsNowUsable)).Add(damper, nameof(ClipPlayer.Play), "Open");

        // The task is looked up when the event fires, not while the level is being built.
        sockets.onAllInserted.Listen(() => PlaceTask.Instance.Mark(isDone: true));
        // Fills the shaft from just below the terrace to 2 above it, so it is entered only at the
        // end of the ride.
        way.Trigger("Up the chimney", "Trigger", new(-Half, Terrace - 0.3f, -Half), new(Half, Terrace + 2, Half)).Add<TriggerScript>()
            .onEnter.Listen(() => PlaceTask.Instance.Mark("Up"));

        // Daylight through the open damper.
        var day = way.Group("Daylight falls");
        // The 0.01 in z keeps the beam from being exactly vertical, a direction in which a
        // rotation that looks along it with Y as its up axis is undefined.
        day.Beam(new(0, Top, 0), new(0, Kiln.Roof, 0.01f), Palette.SkyLight, 9, 26, 30, 0.8f).IsFixed = false;
        var bright = ShaftOfLight(day, Up);
        // Around whoever rides through them they would be a line across the lift.
        foreach (var shaft in (ReadOnlySpan<SceneObject>)[dim, bright])
        {
            // Both shafts of light vanish when the lift sets off. When it stops they return only
            // if it stands more than 1 below the terrace, so after coming down, but not after
            // arriving at the top.
            lift.onActivate.Add(shaft, nameof(SceneObject.SetActive), false);
            lift.onDeactivate.Listen(() => shaft.SetActive(lift.Object.LocalPosition.Y < Terrace - 1));
        }
        // Hidden until the cores are in. The bright shaft of light is a child of this group and so
        // stays dark with it, whatever its own state.
        day.SetActive(false);
        sockets.onAllInserted.Add(day, nameof(SceneObject.SetActive), true);
        var words = way.Group("Words");
        words.Add<DialogController>(said => said.dialogToActivate = ["KilnBurns1", "KilnBurns2"]);
        sockets.onAllInserted.Add(words.Get<DialogController>()!, nameof(DialogController.Activate));
        BuildTerrace(way);
        // Spoken on the way up.
        way.Says(new(-Half, Kiln.Roof + 4, -Half), new(Half, Kiln.Roof + 7, Half), "Chimney1");
    }

    /// <summary>The kiln hall's ceiling, with a hole for the chimney.</summary>
    private static void BuildCeiling(SceneObject room)
    {
        // Four slabs leave the square hole: two across the full width south and north of it, and
        // two that fill the strip beside it. The outer edges reach T beyond the hall, over its
        // walls.
        const float West = -15 - T, East = 15 + T, South = -T, North = 30 + T, From = Kiln.Middle - Half, To = Kiln.Middle + Half;
        room.Block("Ceiling", new(West, Up, South), new(East, Up + T, From), Palette.DarkCliff, 0);
        room.Block("Ceiling", new(West, Up, To), new(East, Up + T, North), Palette.DarkCliff, 0);
        room.Block("Ceiling", new(West, Up, From), new(-Half, Up + T, To), Palette.DarkCliff, 0);
        room.Block("Ceiling", new(Half, Up, From), new(East, Up + T, To), Palette.DarkCliff, 0);
        room.Detail("Chimney rim", Shapes.BevelledBox(2 * Half + 0.6f, 0.3f, 0.3f, 0.04f), Palette.Brass, new(0, Up - 0.1f, From - 0.17f));
        room.Detail("Chimney rim", Shapes.BevelledBox(2 * Half + 0.6f, 0.3f, 0.3f, 0.04f), Palette.Brass, new(0, Up - 0.1f, To + 0.17f));
    }

    /// <summary>It hangs down over the kiln and is visible from the door.</summary>
    /// <returns>The light in the air below it.</returns>
    private static SceneObject BuildFlue(SceneObject way)
    {
        const float Low = 12.5f, Out = Half + 0.16f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // For side -1 the first corner has the larger x, so this relies on Block taking its
            // corners in either order.
            way.Block("Flue", new(side * Half, Low, -Out), new(side * Out, Up, Out), Palette.Plates, 0.02f);
            way.Block("Flue", new(-Half, Low, side * Half), new(Half, Up, side * Out), Palette.Plates, 0.02f);
            foreach (var y in (ReadOnlySpan<float>)[Low + 0.1f, Low + 2.6f, Low + 5.1f])
            {
                // Each band is 4.28 long, twice the distance of its outer face from the middle
                // (2.14), so that the four close at the corners.
                way.Detail("Flue band", Shapes.BevelledBox(2 * Out + 0.16f, 0.24f, 0.1f, 0.03f), Palette.Brass, new(0, y, side * (Out + 0.03f)));
                way.Detail("Flue band", Shapes.BevelledBox(0.1f, 0.24f, 2 * Out + 0.16f, 0.03f), Palette.Brass, new(side * (Out + 0.03f), y, 0));
            }
        }
        // Some daylight also comes through the closed damper.
        way.Shine(new(0, Low + 1, 0), Palette.SkyLight, 2.4f, 7, 0.8f);
        way.Beam(new(0, Low, 0), new(0, Kiln.Roof, 0.01f), Palette.SkyLight, 9, 20, 70, 1);
        // Ends 1 above the flue's lower edge, so that its upper end is hidden inside.
        return ShaftOfLight(way, Low + 1);
    }

    /// <summary>It has faded where the lift stands, and leaves no line on it.</summary>
    private static SceneObject ShaftOfLight(SceneObject way, float top)
    {
        // The panel stands on the kiln's roof and reaches up to top, hence its centre at half this
        // height.
        var high = top - Kiln.Roof;
        // A new material for each call, because the texture's scale is divided by the panel's
        // height: the picture stretches with it instead of repeating.
        return way.Fine("Shaft of light", Shapes.Panel(3, high), [new Material("Chimney light")
        {
            Shading = Shading.Glow, Colour = Palette.SkyLight * 0.16f, IsTwoSided = true,
            Texture = Palette.LightShaft.Texture, TextureScale = new Vector2(1 / 3f, 0.98f / high),
        }], new(0, Kiln.Roof + high / 2, 0));
    }

    private static void BuildShaft(SceneObject way)
    {
        // The side walls run on by T at both ends and cover the corners; the south and north walls
        // fit between them.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(way, "Side wall", new(side * (Half + T / 2), -Half - T), new(side * (Half + T / 2), Half + T), Up + T, Top, Palette.Teal);
        Wall.Build(way, "South wall", new(-Half, -Half - T / 2), new(Half, -Half - T / 2), Up + T, Top, Palette.Teal);
        // The opening is measured from the wall's western end and its foot. Half is therefore the
        // middle, and the foot at Up + T is subtracted to bring the sill to the terrace's floor.
        Wall.Build(way, "North wall", new(-Half, Half + T / 2), new(Half, Half + T / 2), Up + T, Top, Palette.Teal, T, new Opening(Half, Terrace - Up - T, 2.4f, 2.8f));
        // Turned to face down, as it is seen only from inside the shaft.
        way.Detail("Sky", Shapes.Plane(2 * Half, 2 * Half), Palette.Daylight, new(0, Top, 0), new(180, 0, 0));
        way.Block("Lid", new(-Half - T, Top, -Half - T), new(Half + T, Top + T, Half + T), Palette.DarkTeal, 0);
        way.Shine(new(0, Top - 1, 0), Palette.SkyLight, 0.8f, 8, 1);
        // Daylight falls in through the way out, across the floor, for whoever looks elsewhere when he arrives.
        way.Beam(new(0, Terrace + 3.4f, Half + 5), new(0, Terrace + 0.6f, -Half), Palette.SkyLight, 16, 14, 60, 0.4f);
    }

    private static ClipPlayer BuildDamper(SceneObject way)
    {
        var damper = way.Group("Damper", new(0, Up + 0.12f, 0));
        var clip = new AnimationClip("Open");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Shut, the leaves are centred at 0.95 to either side and meet in the middle. Open,
            // they are at 2.95, so their inner edges stand at 2.0, which is 0.1 clear of the
            // opening.
            var (shut, open) = (new Vector3(side * Half / 2, 0, 0), new Vector3(side * (Half * 1.5f + 0.1f), 0, 0));
            // The two names must differ, since the clip moves each leaf by its name.
            var leaf = damper.Group(side < 0 ? "West leaf" : "East leaf", shut);
            leaf.Moving("Plate", Shapes.BevelledBox(Half, 0.16f, 2 * Half, 0.02f), Palette.Plates);
            leaf.Moving("Rib", Shapes.BevelledBox(Half - 0.1f, 0.1f, 0.2f, 0.02f), Palette.Brass, new(0, -0.1f, 0));
            // As large as the plate and moving with it: it bars the shaft while shut and lets the
            // lift pass once open.
            leaf.Add<BoxCollider>(box => box.Size = new(Half, 0.16f, 2 * Half));
            clip.Move(leaf.Name, (0, shut), (6 * Workshop.Eighth, open));
        }
        // Doesn't play by itself; the caller starts it when the cores are in.
        return damper.Add<ClipPlayer>().Add(clip);
    }

    private static void BuildTerrace(SceneObject way)
    {
        // Open to the south for the shaft and to the north for the sky, and without a ceiling, so
        // the barriers below have to hold the player in.
        var look = new RoomLook { Walls = Palette.Bone, Floor = Palette.PaleFloor, Open = [Side.South, Side.North], Ceiling = null };
        var room = Room.Build(way, "Terrace", new(0, Terrace, Half + T), new(8, 4, 9), look);
        // The room is wider than the shaft. These fill its open south side to the left and right
        // of it.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Block("Shoulder", new(side * (Half + T), 0, -T), new(side * (4 + T), 4, 0), Palette.Bone, 0);
        // The chapter ends in bright light.
        room.Detail("Sky", Shapes.Plane(8.6f, 9.6f), Palette.Daylight, new(0, 4, 4.5f), new(180, 0, 0));
        // Closes the open north end; the barrier below stops the player 0.3 before it.
        room.Detail("Sky", Shapes.Panel(8.6f, 4.2f), Palette.Daylight, new(0, 2, 9));
        room.Barrier("End of the sky", new(-4.3f, 0, 8.7f), new(4.3f, 4, 9));
        // Just under the painted sky, for players who fly.
        room.Barrier("Roof of the sky", new(-4.3f, 3.9f, -0.3f), new(4.3f, 4.1f, 9));
        room.Shine(new(0, 3, 5), Palette.SkyLight, 4, 11, 2.5f);
        // The next chapter begins with the same white.
        room.Checkpoint("End", new(-4, 0, 4), new(4, 3, 5.5f)).onSave.Listen(() => InGameUIManager.Instance.fadeColour = Palette.Hex("EEF3F3"));
    }
}
