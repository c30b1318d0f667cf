namespace Velorn.Scenes.Level1;

/// <summary>
/// The cabinet of clocks. The taser is in a showcase, whose code is the date on the only clock that is running. Its first
/// two targets are in a shaft behind the window.
/// </summary>
internal static class Cabinet
{
    public const float Width = 14, Exit = 7;
    private const float Height = 5, Length = 14, Half = Width / 2;
    private const float Case = 12.2f, Sill = 0.95f, WindowFrom = 3, WindowTo = 11;

    /// <summary>The objective to find a clip, which is shown when the taser is empty.</summary>
    public static ObjectiveController Build(SceneObject level, Vector3 at, float yaw)
    {
        var look = new RoomLook { Walls = Palette.Teal, SideWalls = Palette.Bone, Floor = Palette.PaleFloor };
        var window = Way.Hole(Side.East, (WindowFrom + WindowTo) / 2, Sill, WindowTo - WindowFrom, 3);
        var room = Room.Build(level, "Cabinet of hours", at, yaw, new(Width, Height, Length), look,
            Way.Hole(Side.South, 0, 0, Doorway.Width, Doorway.Height), Way.Hole(Side.West, Exit, 0, Doorway.Width, Doorway.Height), window);
        // Shared with the neighbouring rooms.
        Doorway.Build(room, new(0, 0, -Wall.Thickness), 0, 2 * Wall.Thickness, isLit: false);
        var threshold = new Vector3(-Half - Wall.Thickness, 0, Exit);
        Doorway.Build(room, threshold, 90, 2 * Wall.Thickness);
        var exit = Doors.Sliding(room, threshold, 90);

        var (stand, taser, keypad, glass) = BuildCase(room);
        BuildShot(room, stand, taser.Object);
        room.Hint("TaserCode1", new(-1.5f, 0, 0.2f), new(1.5f, 2, 2.2f), keypad.onWinEvents);
        // It gives the code away.
        room.SaysToWhoIsStuck("TaserCode1", "Cabinet2");
        keypad.onWinEvents.Silences("Cabinet2");
        room.LeftBehind().Add(taser.Object, nameof(SceneObject.SetActive), false).Add(glass, nameof(PorteScript.Open));
        room.LeftBehind().Listen(() => Keypads.LeaveSolved(keypad));
        // Nobody has to find the code twice. He wakes before the window, and learns to shoot as if he had just taken the taser.
        var armed = room.CheckpointOnce(taser.onPickup, "Room6_1", new(-Half, 0, 0), new(Half, 2.4f, Length), heading: 90);
        armed.WakesAt(room, new(1.5f, 1, 7.5f));
        armed.onSpawn.ToPlayer(player =>
        {
            player.lessons.BeginShooting();
            taser.onPickup.Fire();
        });

        var (clip, niche) = BuildNiche(room);
        var (ring, lastRing) = CabinetShaft.Build(room, new(Half + Wall.Thickness, 0, (WindowFrom + WindowTo) / 2), niche, exit);
        BuildWindow(room);
        Teach(room, taser, ring, lastRing);
        // It opens behind players who face the window, so it gets a marker. After the checkpoint, which ends what was told before.
        var leave = room.Objective("Task_Level1_Room6_Open", made => made.objectiveDelay = 0.05f).LeadTo(threshold + new Vector3(-0.9f, 1.2f, 0), 0.8f);
        lastRing.m_onActivate.Add(leave, nameof(ObjectiveController.Activate));
        // The first hit empties the taser: that task ends first, then this one begins, and after it the second ring's.
        clip.objectiveDelay = 0.6f;
        // He may see for himself what has opened.
        clip.markerDelay = 12;
        ring.m_onActivate.Add(clip, nameof(ObjectiveController.Activate));
        var shootAgain = room.Objective("ShootSecondSwitch");
        lastRing.m_onActivate.Add(shootAgain, nameof(ObjectiveController.AccomplishIfActive));
        clip.onAccomplished.Listen(() =>
        {
            if (!exit.open)
                shootAgain.Activate();
        });

        StoppedClocks.Build(room, new(0, 0, Length), Half - 0.2f);
        StoppedClocks.Tall(room, new(-5.1f, 0, Length), 180);
        StoppedClocks.OnFloor(room, new(0, 0, Exit), 3.9f);
        BuildLight(room);
        BuildBoxes(room);

        room.LeftBehind().Add(niche, nameof(PorteScript.Open)).Add(exit, nameof(PorteScript.Open)).Listen(() =>
        {
            Switches.LeaveUsed(ring);
            Switches.LeaveUsed(lastRing);
        });
        // Nobody has to hit both rings twice. He wakes before the open door.
        room.CheckpointOnce(exit.m_onOpen, "Room6_Open", new(-Half, 0, 0), new(Half, 2.4f, Length), heading: -90).WakesAt(room, new(-3.4f, 1, Exit));
        return clip;
    }

    /// <summary>A showcase with a glass door between two piers. The keypad is on the left one, where the HUD's task does not cover the clock.</summary>
    private static (SceneObject Stand, Gun Taser, KeycodeController Keypad, PorteScript Door) BuildCase(SceneObject room)
    {
        const float Door = 1.7f, Pier = 0.9f, High = 2.5f, Thick = 0.24f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var (near, far) = (side * Door / 2, side * (Door / 2 + Pier));
            room.Block("Pier", new(near, 0, Case - Thick / 2), new(far, High, Case + Thick / 2), Palette.Casing, 0);
            // Flat and up to the edge: narrow sides would be dashed.
            room.Detail("Pier line", Shapes.Panel(0.04f, High), Palette.Brass, new(near + side * 0.018f, High / 2, Case - Thick / 2 - 0.004f));
            // Closed: through glass, the clocks on the wall would seem to be inside.
            room.Block("Case side", new(far - side * 0.08f, 0, Case + Thick / 2), new(far - side * 0.02f, High, Length), Palette.Casing, 0);
        }
        room.Block("Top", new(-Door / 2 - Pier - 0.06f, High, Case - Thick / 2 - 0.06f), new(Door / 2 + Pier + 0.06f, High + 0.1f, Length), Palette.Casing, 0.02f);
        room.Detail("Top line", Shapes.BevelledBox(Door + 2 * Pier + 0.14f, 0.03f, 0.02f, 0.006f), Palette.Brass, new(0, High + 0.05f, Case - Thick / 2 - 0.065f));
        room.Detail("Lamp", Shapes.Box(1.2f, 0.03f, 0.5f), Palette.CoolLamp, new(0, High - 0.01f, 13.1f));
        room.Shine(new(0, High - 0.3f, 13.1f), Palette.SkyLight, 2.2f, 5, 0.4f);

        var glass = Doors.Glass(room, new(0, 0, Case), 0, Door, High);
        var keypad = Keypads.Build(room, new(-Door / 2 - Pier / 2, 1.35f, Case - Thick / 2), 180, 0, 0, 0, 0).Opens(glass).LeavesRightFree();
        var words = new SceneObject("Warning", room).Add<DialogController>(said => said.dialogToActivate = ["TaserFreed1"]);
        keypad.onWinEvents.Add(words, nameof(DialogController.Activate));
        // Readable from the door.
        Keypads.Clock(room, new(0, 3.62f, Length), 180, keypad).Object.LocalScale = new Vector3(1.5f, 1.5f, 1);
        var (stand, taser) = Tasers.OnStand(room, new(0, 0, 13.1f), 180);
        return (stand, taser, keypad, glass);
    }

    /// <summary>
    /// A cinematic at the entrance shows the room and what there is to be had. It passes the clock that goes, and does not point at it.
    /// </summary>
    private static void BuildShot(SceneObject room, SceneObject stand, SceneObject taser)
    {
        var entrance = room.Trigger("Entrance", "Trigger", new(-1.5f, 0, 0.2f), new(1.5f, 2, 0.7f));
        // Not repeated for players who start later.
        room.LeftBehind().Add(entrance, nameof(SceneObject.SetActive), false);
        // Its notice would lie on the date, just when one sees the clock for the first time.
        var checkpoint = room.Checkpoint("Room6", new(-1.5f, 0, 0.1f), new(1.5f, 2, 2.2f), isTold: false).Object;
        checkpoint.SetActive(false);
        Vector3 middle = new(0, 1.3f, 13.1f);
        // The taser is back before the view comes to it.
        var clip = Shots.Path("SeeTaser", (0, new(1.4f, 2, 1.5f), new(-7, 1.6f, 6.5f)), (1.8f, new(1.4f, 2.2f, 3.4f), new(-5, 2, Length)), (4, new(1.2f, 1.9f, 7.6f), middle), (6.4f, new(0.2f, 1.5f, 10.9f), middle))
            .Call(0, nameof(SeeTaserKineController.OnKineStart)).Call(0.2f, nameof(SeeTaserKineController.ShowTaserSupport))
            .Call(0.3f, nameof(SeeTaserKineController.ShowTaserCollectible)).Call(3.4f, nameof(SeeTaserKineController.EnableCheckpoint));
        var shot = room.Shot(clip, made => made.playOnce = true);
        shot.Object.Add<SeeTaserKineController>(steps => (steps.taserSupport, steps.taserCollectible, steps.checkpointToEnable) = (stand, taser, checkpoint));
        entrance.Add<TriggerScript>(record => (record.objectsToActivate, record.dialogToActivate, record.dialogDelay) = ([shot.Object], ["Cabinet1"], 1));
    }

    /// <summary>A closet beside the window, opened by the first hit.</summary>
    private static (ObjectiveController FindClip, PorteScript Door) BuildNiche(SceneObject room)
    {
        const float Middle = 5.4f, Front = 12.5f, Door = 1.3f, Side = 0.22f, High = 2.3f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Block("Niche side", new(Middle + side * Door / 2, 0, Front), new(Middle + side * (Door / 2 + Side), High, Length), Palette.Casing, 0.015f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Block("Niche wing", new(Middle + side * (Door / 2 + Side), 0, Front), new(Middle + side * (Door + 0.04f), High, Front + 0.16f), Palette.Casing, 0.015f);
        room.Block("Niche head", new(Middle - Door - 0.04f, High, Front - 0.02f), new(Middle + Door + 0.04f, High + 0.14f, Length), Palette.Casing, 0.02f);
        room.Detail("Niche lamp", Shapes.Box(0.6f, 0.03f, 0.4f), Palette.CoolLamp, new(Middle, High - 0.01f, 13.3f));
        room.Shine(new(Middle, High - 0.3f, 13.3f), Palette.SkyLight, 1.2f, 3.5f, 0.3f);
        var place = new Vector3(Middle, 0, 13.4f);
        Tasers.ClipOnStand(room, place);

        // Within reach for picking it up; coming near is not enough.
        const float Reach = 0.9f;
        var find = room.Objective("FindAmmo").LeadTo(place + new Vector3(0, 1.6f, 0), Reach);
        // Skipped if the player has found the clip already.
        room.Trigger("Clip found", "Trigger", place + new Vector3(-Reach / 2, 0, -Reach / 2), place + new Vector3(Reach / 2, 2, Reach / 2)).Add<TriggerScript>(found => found.onEnter.ToPlayer(player =>
        {
            player.gunController?.CancelCalls(nameof(GunController.ShowAmmoObjectiveNow));
            player.gunController?.CancelCalls(nameof(GunController.ShowObjectiveNow));
            DialogController.Silence("FindEnergy");
            find.Accomplish();
        }));
        return (find, Doors.Glass(room, new(Middle, 0, Front + 0.08f), 0, Door, High, "Niche door"));
    }

    /// <summary>Shots pass through, people don't.</summary>
    private static void BuildWindow(SceneObject room)
    {
        const float Face = Half + Wall.Thickness / 2;
        room.Barrier("Window hold", new(Half, Sill, WindowFrom), new(Half + Wall.Thickness, Sill + 3, WindowTo)).Layer = GameLayers.PlayerCollisionOnly;
        foreach (var height in (ReadOnlySpan<float>)[Sill, Sill + 3])
            room.Detail("Window rail", Shapes.BevelledBox(0.42f, 0.07f, WindowTo - WindowFrom + 0.1f, 0.015f), Palette.Brass, new(Face, height, (WindowFrom + WindowTo) / 2));
        foreach (var z in (ReadOnlySpan<float>)[WindowFrom, WindowTo])
            room.Detail("Window post", Shapes.BevelledBox(0.42f, 3, 0.07f, 0.015f), Palette.Brass, new(Face, Sill + 1.5f, z));
    }

    private static void Teach(SceneObject room, Gun taser, InterrupteurController ring, InterrupteurController lastRing)
    {
        // At once, but after the checkpoint that he passes with the taser: it ends what was told before.
        var fire = room.Objective("ShootFirsTime", made => made.objectiveDelay = 0.05f);
        taser.onPickup.Add(fire, nameof(ObjectiveController.Activate));
        var looking = AtWindow("At the window", "Trigger");
        foreach (var place in (ReadOnlySpan<SceneObject>)[AtWindow("ShowGun", "Tutorial"), looking])
            taser.onPickup.Add(place, nameof(SceneObject.SetActive), true);
        // Which ring to shoot at is only told to whoever has been there for long.
        const float Patience = 60;
        var told = AtWindow("FirstGunSwitch", "Tutorial");
        looking.Add<TriggerScript>().onEnter.Listen(() => told.SetActive(true, Patience));
        // Told at once, wherever he stands: in the next room she speaks.
        var thanks = room.Trigger("ThankYou", "Tutorial", new(-Half, 0, 0), new(Half, 2, Length));
        thanks.SetActive(false);
        lastRing.m_onActivate.Add(thanks, nameof(SceneObject.SetActive), true);

        // Only for players who have the taser. It is over if the ring was hit from elsewhere.
        SceneObject AtWindow(string name, string tag)
        {
            var place = room.Trigger(name, tag, new(4.6f, 0, WindowFrom), new(Half, 2, WindowTo));
            place.SetActive(false);
            ring.m_onActivate.Add(place, nameof(SceneObject.Destroy));
            return place;
        }
    }

    private static void BuildLight(SceneObject room)
    {
        // Along the wall of clocks, from above, so that each rim throws a small shadow.
        foreach (var x in (ReadOnlySpan<float>)[-4.6f, 0, 4.6f])
            room.Beam(new(x, Height - 0.1f, 11.2f), new(x, 1.6f, Length), Palette.SkyLight, 3.2f, 8, 110, 0.5f);
        room.Detail("Trough", Shapes.BevelledBox(Width - 1, 0.16f, 0.3f, 0.02f), Palette.Casing, new(0, Height - 0.08f, 11.1f));
        room.Detail("Trough light", Shapes.Box(Width - 1.2f, 0.02f, 0.12f), Palette.CoolLamp, new(0, Height - 0.17f, 11.16f));
        Lamps.Strip(room, new(-3, Height - 0.05f, 4), 3, 0, 2.2f, 11);
        Lamps.Strip(room, new(3, Height - 0.05f, 4), 3, 0, 1.8f, 11);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Lamps.Sconce(room, new(-Half, 1.7f, Exit + side * 1.9f), 90, 1.5f, 7);
        room.Hum("Ambience/Hall", new(0, 3, 7), 18, 0.5f, 8);
    }

    private static void BuildBoxes(SceneObject room)
    {
        Cardboard.Build(room, new(-5.8f, 0, 1.2f), "Cabinet 1", new(0.9f, 0.7f, 0.8f), 12);
        Cardboard.Build(room, new(-4.7f, 0, 0.9f), "Cabinet 2", new(0.7f, 0.5f, 0.6f), -25);
        Cardboard.Build(room, new(-5.75f, 0.71f, 1.2f), "Cabinet 3", new(0.6f, 0.45f, 0.55f), 40);
        Cardboard.Build(room, new(-5.9f, 0, 2.5f), "Cabinet 4", new(0.6f, 0.6f, 0.6f), -8);
    }
}
