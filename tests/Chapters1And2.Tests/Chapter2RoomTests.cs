namespace Velorn.Tests;

/// <summary>The first door, the presses, the wet floor, and other small rooms.</summary>
public sealed class Chapter2RoomTests : Chapter2Test
{
    /// <summary>Also where her lines take longer, and after a moment in which the picture stood still and the voice went on.</summary>
    [Theory, InlineData("English"), InlineData("Brazilian Portuguese")]
    public void TheBedComesWithItsLine(string language)
    {
        var place = Enter("Start", "Lift house").FindChild("Assembly")!;
        World.Texts.Choose(language);
        WaitForLine("WhatsThisPlace2");
        place.Get<ClipPlayer>()!.Default!.Time -= 1.5f;
        WaitForLine("WhatsThisPlace3");
        Assert.InRange(place.FindChild("Bed")!.LocalPosition.Y, 1, 14);
        robot.Pass(2.5f);
        Assert.Equal(0, place.FindChild("Bed")!.LocalPosition.Y, 0.05f);
        Assert.False(place.FindChild("Slit 1")!.Active);

        void WaitForLine(string line)
        {
            for (var waited = 0f; InGameUIManager.Instance.dialogController?.Clip?.Name != line; waited += 0.1f)
            {
                Assert.True(waited < 30, $"{line} is not said");
                robot.Pass(0.1f);
            }
        }
    }

    /// <summary>Lamps over the door and the task tell that nothing has to be done but to wait.</summary>
    [Fact]
    public void TheFirstDoorShowsThatItWillOpen()
    {
        var lamps = Enter("Start", "Lift house").FindChild("Progress")!.Children.Where(part => part.Name.StartsWith("Lamp")).ToArray();
        robot.Pass(6);
        Assert.InRange(lamps.Count(lamp => lamp.Active), 2, 5);
        Assert.Equal("Task_Level2_Start", InGameUIManager.Instance.CurrentTask);
        robot.Pass(14);
        Assert.All(lamps, lamp => Assert.True(lamp.Active));
        Assert.Equal("Task_Open", InGameUIManager.Instance.CurrentTask);
        // Whoever only comes there now is not told to wait.
        var room = World.Find("LevelDesign/Lift house")!;
        Stand(room, 0, 0, 4.7f);
        Stand(room, 0, 0, 6.5f);
        robot.Pass(0.5f);
        Assert.Equal("Task_Open", InGameUIManager.Instance.CurrentTask);
    }

    /// <summary>From where he stood: from the other side, it would seem to have hit somebody else.</summary>
    [Theory]
    [InlineData(0, 30, 0)]
    [InlineData(0, -30, 0)]
    [InlineData(30, 8.9f, 0)]
    [InlineData(0, 30, 0.3f)]
    [InlineData(0, 30, -0.3f)]
    public void WhoIsCrushedSeesThePress(float aheadX, float aheadZ, float behind)
    {
        var room = Enter("Room1_2", "Stamping");
        Stand(room, 0, 0, 8.9f + behind);
        var ahead = room.ToWorld(new Vector3(aheadX, 0, aheadZ));
        robot.Face(new Vector2(ahead.X, ahead.Z));
        PassUntil(() => !robot.Player.health.Lives, 6);
        robot.Pass(1);
        var (eye, press) = (robot.Player.view.Camera.Object, room.ToWorld(new Vector3(0, 1.5f, 8.9f)));
        Assert.InRange(Vector3.Distance(eye.Position, press), 1.6f, 3);
        Assert.True(Vector3.Dot(eye.Forward, Vector3.Normalize(press - eye.Position)) > 0.9f);
        Assert.True(behind == 0 || (room.ToLocal(eye.Position).Z - 8.9f) * behind > 0);
    }

    /// <summary>Whoever ran into the pillar behind it.</summary>
    [Fact]
    public void TheLastPressPushesNobodyWhoIsPastIt()
    {
        var room = Enter("Room1_2", "Stamping");
        Stand(room, 1.05f, 0, 13.35f);
        var place = Place(room);
        for (var waited = 0f; waited < 5; waited += 0.1f)
        {
            robot.Pass(0.1f);
            Assert.InRange(Vector3.Distance(place, Place(room)), 0, 0.02f);
        }
    }

    /// <summary>Also from right above, and it answers at once. But passing it on the way to the lift is not enough.</summary>
    [Theory]
    [InlineData(0, 15.6f)]
    [InlineData(1, 14.7f)]
    [InlineData(0.5f, 14.1f)]
    public void TheFaceInTheDarkIsFoundByLookingAtIt(float x, float z)
    {
        var room = Enter("Room1_2", "Stamping");
        var face = room.GetInChildren<FaceInTheDark>()!.Object;
        Stand(room, 0.6f, 0, 14.2f);
        robot.WalkTo(room.ToWorld(new(0, 0, 18)).X, room.ToWorld(new(0, 0, 18)).Z);
        Assert.False(GameProgress.HasHalloween.Value);
        Stand(room, x, 0, z);
        robot.Follow(() => face.Position, 1);
        Assert.True(GameProgress.HasHalloween.Value);
    }

    [Fact]
    public void TheBridgeStaysDownAfterADeath()
    {
        var room = Enter("Room2_1", "Music box");
        var place = room.ToWorld(new Vector3(0, 0, 25));
        robot.WalkTo(place.X, place.Z);
        Assert.False(World.All<BridgeMinigameController>(includeInactive: true).Any());
    }

    /// <summary>Whoever comes back with the jetpack before he has flown is shown how, each time.</summary>
    [Fact]
    public void TheJetpackIsTakenOnce()
    {
        for (var time = 0; time < 2; time++)
        {
            var room = Enter("Room2_2", "First flight");
            Assert.Null(room.GetInChildren<JetPack>());
            Assert.True(Controls.Instance!.belongings.HasJetPack);
            PassUntil(() => Controls.Hud.IsTutorialActive(InGameUIManager.Tutorials.JETPACK), 6);
        }
    }

    /// <summary>Each time, and it knows whether there is light to read by.</summary>
    [Fact]
    public void TheBookOnTheBenchAnswers()
    {
        var room = Enter("Room4", "Light for the door");
        var book = room.FindChild("Open book")!;
        Stand(room, 3.9f, 0, 9.4f);
        foreach (var line in (ReadOnlySpan<string>)["OpenBook1", "OpenBook2"])
        {
            robot.LookAt(book.Position);
            robot.Pass(0.5f);
            robot.Press(Key.E);
            robot.Pass(0.3f);
            Assert.True(book.FindChild("Leaf")!.Active);
            PassUntil(() => InGameUIManager.Instance.subtitles.words.Text == World.Texts.Get(line), 10);
            // Somebody takes the lamp's light.
            room.GetAllInChildren<PowerCoreController>().FirstOrDefault(slot => slot.m_activePowerCore.Exists())?.OnInsert(null, false);
            robot.Pass(2);
        }
    }

    /// <summary>As near as one can stand, while it is still to be seen.</summary>
    [Theory]
    [InlineData(-4.5f, 0)]
    [InlineData(-5.7f, 0)]
    [InlineData(-4.5f, 0.8f)]
    [InlineData(-4.8f, 0.8f)]
    [InlineData(-4.8f, -0.8f)]
    [InlineData(-5.1f, 0.5f)]
    public void ALightInItsSlotKeepsItsPrompt(float x, float aside)
    {
        var room = Enter("Room4", "Light for the door");
        var core = room.GetInChildren<BlocScript>()!;
        Stand(room, x, 0, 6 + aside);
        robot.LookAt(robot.Player.view.Head.Position - room.Right);
        robot.Pass(0.5f);
        Assert.Equal(core.Object, InGameUIManager.Instance.m_interactionObjectToFollow);
        robot.Press(Key.E);
        robot.Pass(0.3f);
        Assert.True(core.activated);
    }

    /// <summary>Only an abyss is one.</summary>
    [Theory]
    [InlineData("NewRoom1", "Hanging cells", HarmKind.Lava)]
    [InlineData("Room1_1", "Moving floors", HarmKind.Lava)]
    [InlineData("Room3", "Draughts", HarmKind.Fall)]
    public void WhoBurnsInEmbersHasNotFallenOutOfTheWorld(string checkpoint, string name, HarmKind by)
    {
        var room = Enter(checkpoint, name);
        Stand(room, name == "Draughts" ? 0 : 3, -1.5f, name == "Draughts" ? 10 : 7);
        PassUntil(() => !robot.Player.health.Lives, 6);
        Assert.Equal(World.Texts.Get($"Harm_{by}"), GUIController.Instance!.HarmName.Text);
        Assert.Equal(by == HarmKind.Fall, GameProgress.HasAchieved("lostInSpace").Value);
    }
}
