using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The second half of chapter 4 in one go, and from each checkpoint to the next, as whoever loads a saved game plays it.</summary>
public sealed class Chapter4LateRunTests : GameTest
{
    private static readonly (string Name, Action<Chapter4LatePlayer> Play)[] way = Chapter4LatePlayer.Way;

    public static TheoryData<string> Checkpoints => [.. way.Select(part => part.Name)];

    /// <summary>
    /// In seconds: what counts as a time, and how much sooner than the robot a practised hand might be, who never stands still
    /// to look at something. Some of what he gains before the lifts is lost in them: they are slower for whoever is early.
    /// </summary>
    private const float Fastest = 200, Practice = 50;

    private static string Saved => VelornSave.GetString("Last_Checkpoint", "", true);

    /// <summary>Somebody who knows everything and wants no cinematics runs through the whole chapter, onto the stage of the next.</summary>
    [Fact]
    public void TheFastestRunStillCountsAsATime()
    {
        OptionsController.disableCutscenes = OptionsController.speedRunMode = true;
        var player = new Chapter4LatePlayer(World, Load("Start").Robot) { KnowsTheCode = true };
        var first = new Chapter4Player(World, player.Robot);
        Chapter4Player.Way.PlayAll(first);
        way.PlayAll(player);
        Assert.InRange(PlayTimes.Current.Level, Fastest + Practice, 400);
        player.Rest(12);
        Assert.Equal("Level5", World.Scenes.Active.Name);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void GoesOnFrom(string checkpoint)
    {
        var player = Load(checkpoint);
        using var film = Film.IfWanted(World, player.Robot);
        way.PlayFrom(checkpoint, player);
    }

    /// <summary>In the midst of each thing that there is to do, in the whole chapter.</summary>
    [Theory]
    [InlineData("Start", 2), InlineData("Room1", 8), InlineData("Room1", 18), InlineData("Room2", 6), InlineData("Room2", 15), InlineData("Room3", 4)]
    [InlineData("Room3b_AfterCutTrap", 12), InlineData("Room3b_Missing", 9), InlineData("Room3c", 5)]
    [InlineData("Room3d", 12), InlineData("Room3d", 18), InlineData("Room3d_Done", 8), InlineData("Room3d_1", 0.3f), InlineData("Room3d_2", 0.3f), InlineData("Room4", 20), InlineData("Room4_1", 5), InlineData("Room4_1_Done", 5), InlineData("Room5", 10)]
    public void WhoDiesGoesOn(string checkpoint, float after)
    {
        OptionsController.disableCutscenes = true;
        var robot = Load(checkpoint).Robot;
        var played = 0f;
        robot.Film = () =>
        {
            played += 1 / 60f;
            if (played < after || Controls.Instance is not { CanKillPlayer: true } player)
                return;
            robot.Film = null;
            player.KillCharacter();
            throw new OperationCanceledException();
        };
        Assert.Throws<OperationCanceledException>(() => Play(checkpoint, robot));
        foreach (var key in (ReadOnlySpan<Key>)[Key.W, Key.A, Key.S, Key.D, Key.Space, Key.E])
            World.Input.Feed.Release(key);
        World.Input.Feed.Release(MouseButton.Left);
        World.Input.Feed.Release(MouseButton.Right);
        robot.Pass(10);
        var from = Saved.Length > 0 ? Saved : "Start";
        var tasks = new TaskReader(World, robot);
        Play(from, robot);
        Assert.Empty(tasks.Faults);
        Assert.True(Controls.isLoadingNextChapter || Saved != from);
    }

    /// <summary>
    /// What he has done is his with the checkpoint that saves it, although a film still has to tell of it. Whoever has lost it that way
    /// before finds it when he goes on.
    /// </summary>
    [Theory]
    [InlineData("Room3b_Missing", "mirrorMaster")]
    [InlineData("Room3c", "freeCrows")]
    public void WhoQuitsAsSoonAsItSavesLosesNothing(string checkpoint, string achievement)
    {
        var robot = Load(checkpoint).Robot;
        var solved = checkpoint + "_Done";
        robot.Film = () =>
        {
            if (Saved == solved)
                throw new OperationCanceledException();
        };
        Assert.Throws<OperationCanceledException>(() => Play(checkpoint, robot));
        Assert.True(GameProgress.HasAchieved(achievement).Value);
        GameProgress.HasAchieved(achievement).Forget();
        Load(solved);
        Assert.True(GameProgress.HasAchieved(achievement).Value);
    }

    private void Play(string checkpoint, Robot robot)
    {
        if (Chapter4Player.Way.FirstOrDefault(part => part.Name == checkpoint).Play is { } early)
            early(new Chapter4Player(World, robot));
        else
            way.First(part => part.Name == checkpoint).Play(new Chapter4LatePlayer(World, robot));
    }

    [Fact]
    public void TheSmallCellIsOfferedFromAllSides()
    {
        var player = Load("Room3c");
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-2.9f, 5.6f), (-4.4f, 3.6f), (-4.4f, 8.2f), (0, 1.2f), (1.5f, 4.4f)])
            Assert.True(player.IsOfferedTheCell(x, z), $"Not from {x}, {z}");
    }

    /// <summary>Opening the cage without the log is deadly, and carries him up: nobody is taken there from the floor.</summary>
    [Fact]
    public void TheCageIsOnlyCutOnThePan()
    {
        var player = Load("Room3c");
        foreach (var (x, z, isOnPan) in (ReadOnlySpan<(float, float, bool)>)[(0.6f, 2.6f, false), (2.4f, 3.5f, false), (1, 4.4f, true), (2.6f, 3.5f, false), (2, 4.6f, true)])
            Assert.True(player.IsOfferedTheCage(x, z) == isOnPan, $"At {x}, {z}");
    }

    [Fact]
    public void TheLogIsOnlyTakenFromTheOpenSideOfItsCell()
    {
        var player = Load("Room3c");
        player.CutTheLogFree();
        var log = World.All<BlocScript>().Single(one => one.isLog).Object;
        Assert.Equal(log.Name, SeenFrom("Aviary", new(-3.6f, 1.6f, 5.8f), log));
        foreach (var eye in (ReadOnlySpan<Vector3>)[new(-5.8f, 1.6f, 5.8f), new(-4.9f, 1.6f, 4), new(-4.9f, 1.6f, 7.6f), new(-5, 2.4f, 5.8f)])
            Assert.NotEqual(log.Name, SeenFrom("Aviary", eye, log));
    }

    /// <summary>The planets' keypad has no power before the window is open, but it says so, each time.</summary>
    [Fact]
    public void TheDarkKeypadAnswers()
    {
        var player = Load("Room3d");
        var keypad = World.Find("LevelDesign/Planetarium/Map/Keypad")!;
        var dark = keypad.FindChild("Without power")!;
        var flare = dark.FindChild("Flare")!;
        for (var time = 0; time < 2; time++)
        {
            var hasFlared = false;
            player.Robot.Film = () => hasFlared |= flare.Active;
            player.Use("Planetarium", 2.2f, 11.4f, dark);
            player.Rest(3);
            Assert.Equal((true, false), (hasFlared, flare.Active));
        }
        player.OpenTheWindow();
        player.Rest(0.2f);
        Assert.Equal((false, true), (dark.Active, keypad.FindChild("Button_Keypad")!.Active));
    }

    /// <summary>What the doorway to the planets shows is where he stands a moment later, wherever he goes through it.</summary>
    [Fact]
    public void NothingJumpsWhenHeStepsOutAmongThePlanets()
    {
        var player = Load("Room3d");
        Vector3 shown = default, stands = default;
        player.Robot.Film = () =>
        {
            if (player.Where.Z < 500)
                shown = World.FindAny("Cosmos")!.FindChild("Eye")!.Position;
            else if (stands == default)
                stands = Controls.Instance!.view.Head.Position;
        };
        player.StepOutAmongThePlanets();
        Assert.InRange(Vector3.Distance(shown, stands), 0, 0.3f);
    }

    /// <summary>Each time with other words, and without any once he knows it.</summary>
    [Fact]
    public void WhoFallsOutAmongThePlanetsIsToldThatHeIsBack()
    {
        var player = Load("Room3d");
        foreach (var words in (ReadOnlySpan<string?>)["CosmosFall1", "CosmosFall2", null])
        {
            player.StepOutAmongThePlanets();
            player.Rest(6);
            Controls.Instance!.Object.Position -= new Vector3(30, 8, 0);
            string? said = null;
            player.Robot.Film = () => said ??= Speech.Instance is { IsSpeaking: true, voice.Clip.Name: var line } ? line : null;
            player.Rest(5);
            player.Robot.Film = null;
            Assert.InRange(player.Where.Z, -500, 500);
            Assert.Equal(words, said);
        }
    }

    [Fact]
    public void TheWardsKeypadIsSeenFromBesideTheDuct()
    {
        Load("Room4");
        var keypad = World.Find("LevelDesign/Ward/Keypad/Button_Keypad")!;
        foreach (var x in (ReadOnlySpan<float>)[0, -1, -2.5f])
            Assert.Equal(keypad.Name, SeenFrom("Ward", new(x, 1.66f, 19), keypad));
    }

    private string? SeenFrom(string room, Vector3 eye, SceneObject thing) =>
        World.Physics.LineCast(World.Find("LevelDesign/" + room)!.ToWorld(eye), thing.Position, out var hit, GameLayers.Looked, hitTriggers: false) ? hit.Object.Name : null;

    /// <summary>Whoever comes back to a riddle from further on has solved it.</summary>
    [Fact]
    public void NoHintsAreOfferedForWhatLiesBehind()
    {
        var player = Load("Room3c");
        player.StandIn("Hall of the missing mirror", 4, 10.5f);
        Assert.False(Controls.HasDynamicHint());
    }

    /// <summary>The tin bird shows it: a death, and the next try starts where it was, with the log's cell as he left it.</summary>
    [Fact]
    public void WhoOpensTheCageFirstMeetsTheLidAndMayTryAgain()
    {
        var player = Load("Room3c");
        player.CutTheLogFree();
        player.CutTheCage();
        PassUntil(() => !Controls.Instance!.health.Lives, 14);
        Assert.Equal(World.Texts.Get("Harm_Lid"), GUIController.Instance!.HarmName.Text);
        player.Rest(8);
        Assert.True(VelornSave.GetBool("toTheDeath", false, true) && Controls.Instance!.respawn.HasWoken);
        // She says why.
        Assert.Equal("AviaryDeath1", InGameUIManager.Instance.dialogController!.Clip?.Name);
        Assert.False(player.IsOfferedTheCell(-2.9f, 5.6f));
        player.FreeTheBirds();
        Assert.Equal("Room3c_Done", Saved);
    }

    [Fact]
    public void NobodyFliesOutOfTheAviary()
    {
        var player = Load("Room3c");
        player.RestOnTheLedge();
        Assert.InRange(player.RiseAsHighAsHeCan(), 12, 27);
    }

    [Fact]
    public void ALostLogComesBackBesideItsPlate()
    {
        var player = Load("Room3c");
        player.CutTheLogFree();
        var log = player.TakeTheLog();
        log.RespawnCubeNow();
        player.Rest(1);
        var plate = World.All<BlocSwitchScript>().Single(one => one.logOnly);
        Assert.InRange(Vector3.Distance(log.Object.Position, plate.Object.Position), 0.8f, 2.5f);
        Assert.False(plate.activated);
    }

    /// <summary>Held a step beside its plate, it goes to the middle, like a cube.</summary>
    [Theory]
    [InlineData(-0.45f, 0), InlineData(0.3f, 0.4f), InlineData(-0.2f, -0.45f)]
    public void TheLogFindsItsPlate(float x, float z)
    {
        var player = Load("Room3c");
        player.CutTheLogFree();
        var log = player.TakeTheLog();
        player.PutTheLogDown(x, z);
        var plate = World.All<BlocSwitchScript>().Single(one => one.logOnly);
        Assert.True(plate.activated);
        Assert.InRange(Vector2.Distance(new(log.Object.Position.X, log.Object.Position.Z), new(plate.Object.Position.X, plate.Object.Position.Z)), 0, 0.12f);
    }

    /// <summary>At the edge of the view, too, where the last sway of a step moves it.</summary>
    [Theory]
    [InlineData(-1), InlineData(1)]
    public void TheShuttersLeverWorksWhereverItIsOffered(int side)
    {
        Load("Room3d").StandIn("Planetarium", -5.6f, 8);
        var (player, lever) = (Controls.Instance!, World.All<InterrupteurController>().Single(one => one.Object.Path.Contains("Planetarium/Window/Lever")));
        player.place.TurnTo(lever.Object.Position);
        Pass(0.5f);
        Assert.True(lever.activationIcon);
        // Up to the last direction in which it is offered to him.
        var yaw = player.view.Yaw;
        for (var aside = 0; aside < 90; aside++)
        {
            player.view.Yaw = yaw + 180;
            Pass(0.4f);
            player.view.Yaw = yaw + side * aside;
            Pass(0.4f);
            if (!lever.activationIcon)
            {
                Assert.True(aside > 20);
                player.view.Yaw = yaw + side * (aside - 1);
                break;
            }
        }
        Pass(0.4f);
        Assert.True(lever.activationIcon);
        player.view.Yaw += side * 2;
        Pass(0.6f);
        World.Input.Feed.Press(Key.E);
        Pass(0.1f);
        World.Input.Feed.Release(Key.E);
        Pass(0.3f);
        Assert.True(lever.activated);
    }

    /// <summary>In view of whoever has just come out, and of whoever has gone on a little, each planet shows all its moons again and again.</summary>
    [Theory]
    [InlineData(0), InlineData(1.5f)]
    public void AllMoonsCanBeCountedFromTheFloor(float ahead)
    {
        var player = Load("Room3d");
        player.StepOutAmongThePlanets();
        player.WalkAhead(ahead);
        var longest = new float[4];
        var hidden = new float[4];
        for (var time = 0f; time < 60; time += 0.25f)
        {
            player.Rest(0.25f);
            for (var i = 0; i < 4; i++)
            {
                hidden[i] = player.CountMoons(i + 1) == 2413 / (int)MathF.Pow(10, 3 - i) % 10 ? 0 : hidden[i] + 0.25f;
                longest[i] = MathF.Max(longest[i], hidden[i]);
            }
        }
        Assert.True(longest.Max() < 5, $"Some moons were hidden for {string.Join(", ", longest)} seconds");
    }

    [Fact]
    public void NobodyFliesThroughThePaintedSky()
    {
        var player = Load("Room3d");
        player.StandIn("Planetarium", -4, 9);
        Assert.InRange(player.RiseAsHighAsHeCan(), 4, 7.6f);
    }

    /// <summary>Who walks on finds new ground, and who flies off is fetched.</summary>
    [Fact]
    public void NobodyGetsLostAmongThePlanets()
    {
        var player = Load("Room3d");
        player.StepOutAmongThePlanets();
        var from = player.Where;
        player.WalkAhead(3);
        Assert.True(player.Where.X < from.X - 12 && MathF.Abs(player.Where.Y - from.Y) < 0.2f, $"He is at {player.Where}");
        // Past the last planet there is nothing more to come.
        player.WalkAhead(13);
        Assert.InRange(Vector3.Distance(from, player.Where), 0, 20);
    }

    /// <summary>Whatever he typed at the first door, the chart makes sense. The duct opens with that, or with a year in which he can have been born.</summary>
    [Theory]
    [InlineData("1984", 1984, "1984", 1984)]
    [InlineData("0042", null, "1977", 1977)]
    [InlineData("9999", null, "9999", null)]
    [InlineData("", null, "1977", 1977)]
    public void WhoHasForgottenHisYearIsToldAfterTwoTries(string typedFirst, int? year, string opens, int? born)
    {
        VelornSave.SaveKey("Player_Birth_Year", typedFirst, true);
        var player = Load("Room4");
        player.OpenTheGreatDoor();
        Assert.Equal(year == null ? "" : $"{DateTime.Now.Year - year}", Age());
        player.TypeYear("1066");
        Assert.Equal("", Birth());
        player.TypeYear($"{DateTime.Now.Year}");
        Assert.InRange(int.Parse(Birth()), year ?? 1950, year ?? DateTime.Now.Year - 10);
        Assert.Equal($"{DateTime.Now.Year - int.Parse(Birth())}", Age());
        // His own is right as well, if he has told none before.
        player.TypeYear(opens);
        Assert.Equal((opens, $"{DateTime.Now.Year - born}"), (Birth(), Age()));
        Assert.True(World.Find("LevelDesign/Ward/Duct's cover")!.Get<PorteScript>()!.open);
        // Where he stands, he reads what he has found.
        Assert.Equal(World.Texts.Get("Chart_Born"), World.Find("LevelDesign/Ward/Keypad/Button_Keypad/Screen/Title")!.Get<Label>()!.Text);

        string Age() => World.Find("LevelDesign/Ward/Chart/Sheet/Years")!.Get<Label>()!.Text;

        string Birth() => World.Find("LevelDesign/Ward/Chart/Sheet/Birth")!.Get<Label>()!.Text;
    }

    /// <summary>The chart can't tell it to him: the keypad asks for his year of birth itself.</summary>
    [Fact]
    public void WhoHasNeverGivenAYearIsAskedForItAtTheDuct()
    {
        Load("Room4");
        Assert.Equal(World.Texts.Get("KeypadYearTitle"), World.Find("LevelDesign/Ward/Keypad/Button_Keypad/Screen/Title")!.Get<Label>()!.Text);
        // Also while he types.
        var page = World.FindAny("VentKeycode")!;
        page.SetActive(true);
        Pass(0.5f);
        Assert.Equal(World.Texts.Get("KeypadYearTitle"), page.Get<KeycodeController>()!.title!.Text);
    }

    /// <summary>From a stand before it, with a short jump, and though he looks at its edge.</summary>
    [Theory]
    [InlineData(0, 0), InlineData(0, -20), InlineData(0, 20), InlineData(0.5f, -35), InlineData(-0.5f, 35), InlineData(0.9f, 0), InlineData(-0.9f, 0)]
    public void WhoeverJumpsAtTheDuctGetsIn(float x, float askew)
    {
        Load("Room4_1_Done");
        var (ward, player, keys) = (World.Find("LevelDesign/Ward")!, Controls.Instance!, World.Input.Feed);
        player.Object.Position = ward.ToWorld(new(x, 1.05f, 18));
        player.place.TurnTo(player.Object.Position + ward.DirectionToWorld(Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, askew, 0))));
        keys.Press(Key.W);
        Pass(1);
        keys.Release(Key.W);
        Pass(0.5f);
        keys.Press(Key.W);
        keys.Press(Key.Space);
        Pass(0.3f);
        keys.Release(Key.Space);
        keys.Release(Key.W);
        Pass(1);
        Assert.InRange(ward.ToLocal(player.Object.Position).Y, 1.8f, 1.9f);
    }

    /// <summary>The light at the duct's end only answers whoever has come far enough to fall.</summary>
    [Fact]
    public void NobodyShootsHisWayOutOfTheWardFromOutside()
    {
        var player = Load("Room4");
        player.OpenTheGreatDoor();
        player.TypeYear($"{BirthYearCombination.Year}");
        Assert.False(World.Find("LevelDesign/Ward/Duct/Target")!.Get<InterrupteurController>()!.canBeUsed);
    }

    /// <summary>From outside it is a strip in a void.</summary>
    [Fact]
    public void WhoFallsOutOfTheDuctNeverSeesItFromOutside()
    {
        var player = Load("Room4");
        var shot = World.All<KineScript>(includeInactive: true).Single(one => one.Object.Name == "FallFromVent");
        var duct = World.Find("LevelDesign/Ward/Duct")!;
        var floor = duct.FindChild("Loose bottom/Plates")!;
        shot.Play();
        player.Rest(1);
        for (var frame = 0; frame < 300; frame++)
        {
            player.Rest(1 / 60f);
            Assert.InRange(duct.ToLocal(shot.Object.Position).Y, 0.1f, 2);
            // Nobody falls through what he stood on.
            if (floor.Exists())
                Assert.InRange(floor.ToLocal(shot.Object.Position).Y, 0.5f, 20);
        }
        Assert.False(floor.Exists());
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    public void WhoWalksAwayFromTheWhiteBedComesToIt(float x, float z)
    {
        var player = Load("Room5");
        player.WalkInTheWhite(x, z, 34);
        Assert.True(World.Find("LevelDesign/White/White door")?.ActiveInHierarchy, $"He is at {player.Where}");
    }

    /// <summary>And again, as long as he has not turned to the door.</summary>
    [Fact]
    public void WhoHearsNothingReadsThatABellRings()
    {
        var player = Load("Room5");
        var hud = InGameUIManager.Instance;
        player.WalkInTheWhite(0, 1, 12);
        for (var ring = 0; ring < 2; ring++)
        {
            PassUntil(IsRead, 20);
            PassUntil(() => !IsRead(), 8);
        }
        Controls.Instance!.view.Yaw += 180;
        for (var second = 0; second < 20; second++)
        {
            player.Rest(1);
            Assert.False(IsRead());
        }

        bool IsRead() => hud.subtitlesObj!.Active && hud.subtitles.words.Text == World.Texts.Get("WhiteBell");
    }

    /// <summary>Close up, there is little more of it to be seen than a post.</summary>
    [Fact]
    public void TheWhiteDoorCanBeOpenedFromTheSide()
    {
        var robot = SavedGame.GoOn(World, GameScene.Level4, "Room5");
        var door = World.Find("LevelDesign/White")!.FindChild("White door")!;
        door.SetActive(true);
        foreach (var x in (ReadOnlySpan<float>)[-1.9f, 1.9f])
        {
            robot.Player.Object.Position = door.ToWorld(new Vector3(x, 1.05f, 0.45f));
            robot.LookAt(door.ToWorld(new Vector3(x * 0.42f, 1.5f, 0)));
            robot.Pass(0.4f);
            Assert.Equal("Handle", ActivableController.Instance!.GetActiveSwitchScript()?.Object.Name);
        }
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void KeepsWhoeverPlaysAtRandom(string checkpoint)
    {
        Load(checkpoint);
        new RestlessPlayer(World, Array.FindIndex(way, part => part.Name == checkpoint))
            .Play(place => World.Physics.RayCast(place, -Vector3.UnitY, 70, out _, ~0, hitTriggers: true));
    }

    private Chapter4LatePlayer Load(string checkpoint) => new(World, SavedGame.GoOn(World, GameScene.Level4, checkpoint));
}
