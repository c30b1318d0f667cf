using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Whoever comes back to a checkpoint of chapter 4, once and again, finds what lies behind it as he left it.</summary>
public sealed class Chapter4BehindTests : GameTest
{
    /// <param name="checkpoint">From here he plays to the next one.</param>
    /// <param name="rooms">Those he can go back to from there.</param>
    [Theory]
    [InlineData("Room3b_AfterCutTrap", "Hall of mirrors")]
    [InlineData("Room3b_AfterCutTrap_Done", "Hall of mirrors")]
    [InlineData("Room3b_Missing", "Hall of mirrors", "Hall of the missing mirror")]
    [InlineData("Room3c", "Aviary")]
    [InlineData("Room3c_Done", "Aviary")]
    [InlineData("Room3d", "Aviary", "Planetarium", "Dark lift", "Power house")]
    [InlineData("Room3d_Done", "Aviary", "Planetarium", "Dark lift", "Power house")]
    [InlineData("Room3d_1", "Aviary", "Planetarium", "Dark lift", "Power house")]
    [InlineData("Room3d_2", "Aviary", "Planetarium", "Dark lift", "Power house")]
    [InlineData("Room4", "Power house", "City lift", "Great stair")]
    [InlineData("Room4_1", "Great stair", "Ward")]
    public void StaysAsItWasLeft(string checkpoint, params string[] rooms)
    {
        // What lies on his bed in the ward depends on it, and who has told none is asked there.
        GameProgress.BirthYear.Value = "1990";
        var robot = SavedGame.GoOn(World, GameScene.Level4, checkpoint);
        if (Chapter4Player.Way.FirstOrDefault(part => part.Name == checkpoint).Play is { } early)
            early(new Chapter4Player(World, robot));
        else
            Chapter4LatePlayer.Way.First(part => part.Name == checkpoint).Play(new Chapter4LatePlayer(World, robot));
        robot.Pass(8);
        var left = LookAt(rooms);
        var saved = VelornSave.GetString("Last_Checkpoint", "", true);
        Assert.NotEqual(checkpoint, saved);
        for (var time = 0; time < 2; time++)
        {
            SavedGame.GoOn(World, GameScene.Level4, saved).Pass(8);
            var found = LookAt(rooms);
            Assert.Empty(left.Except(found).Select(one => "Gone: " + one).Concat(found.Except(left).Select(one => "New: " + one)));
        }
    }

    [Fact]
    public void TheOpenDuctsKeypadStillShowsHisYear()
    {
        GameProgress.BirthYear.Value = "1990";
        SavedGame.GoOn(World, GameScene.Level4, "Room4_1_Done");
        Assert.Equal("1990", World.Find("LevelDesign/Ward/Keypad/Button_Keypad")!.Get<InterrupteurController>()!.currentInGameInputWidgetLabel!.Text);
    }

    /// <summary>The planets' code is behind him, he has his jetpack, and nobody tells him again that the last light went out.</summary>
    [Fact]
    public void WhoComesBackToTheDarkCityOnlyHasTheGeneratorToRepair()
    {
        for (var time = 0; time < 2; time++)
        {
            var player = new Chapter4LatePlayer(World, SavedGame.GoOn(World, GameScene.Level4, "Room3d_1"));
            player.StandIn("Power house", 0, 1.4f);
            player.Rest(3);
            Assert.Null(InGameUIManager.Instance.dialogController!.Clip);
            // Only what is active is found.
            Assert.NotNull(World.Find("LevelDesign/Power house/City"));
            Assert.Null(World.Find("LevelDesign/Power house/City/" + Scenes.Level4.City.LastCell));
            Assert.True(Controls.Instance!.belongings.HasJetPack);
        }
    }

    /// <summary>The generator runs, his jetpack is gone, and only the lever is left to pull.</summary>
    [Fact]
    public void WhoHasRepairedTheGeneratorDoesNotRepairItAgain()
    {
        new Chapter4LatePlayer(World, SavedGame.GoOn(World, GameScene.Level4, "Room3d_1")).GiveTheWingsAway();
        Assert.True(VelornSave.GetBool("restartGenerator", false, true));
        for (var time = 0; time < 2; time++)
        {
            var saved = VelornSave.GetString("Last_Checkpoint", "", true);
            Assert.Equal("Task_Level4_Room3d_2", Controls.Hud.CurrentTask);
            var player = new Chapter4LatePlayer(World, SavedGame.GoOn(World, GameScene.Level4, saved));
            var room = World.Find("LevelDesign/Power house")!;
            Assert.True(room.FindChild("Generator")!.Get<GeneratorController>()!.m_isOn);
            Assert.False(Controls.Instance!.belongings.HasJetPack);
            Assert.Null(World.Find("LevelDesign/Power house/City/" + Scenes.Level4.City.LastCell));
            if (time > 0)
                player.LightTheCity();
        }
    }

    /// <summary>He has given his jetpack for the light: the generator runs, nobody mourns the dark, and the way on lies before him.</summary>
    [Fact]
    public void WhoComesBackToTheLitCityHasNothingToRepair()
    {
        for (var time = 0; time < 2; time++)
        {
            var player = new Chapter4LatePlayer(World, SavedGame.GoOn(World, GameScene.Level4, "Room4"));
            var room = World.Find("LevelDesign/Power house")!;
            var view = Controls.Instance!.view.Head;
            Assert.InRange(room.ToLocal(view.Position).Z, 5, 8);
            Assert.True(World.Physics.RayCast(view.Position, view.Forward, 30, out var ahead, GameLayers.Looked, hitTriggers: false) && room.ToLocal(ahead.Point).Z > 11, $"He looks at {ahead.Object?.Name}");
            Assert.True(room.FindChild("Generator")!.Get<GeneratorController>()!.m_isOn);
            player.StandIn("Power house", 0, 1.4f);
            player.Rest(3);
            Assert.Null(InGameUIManager.Instance.dialogController!.Clip);
            Assert.True(World.Find("LevelDesign/Power house/City/" + Scenes.Level4.City.LastCell)!.ActiveInHierarchy);
        }
    }

    /// <summary>What is there to be seen and used. The rings of buttons that can be pressed again don't matter, nor what a toy shows for a moment in each of its rounds.</summary>
    private HashSet<string> LookAt(string[] names)
    {
        var seen = new HashSet<string>();
        foreach (var room in names.Select(name => World.Find("LevelDesign/" + name)!))
        {
            foreach (var one in room.GetAllInChildren<InterrupteurController>().Where(one => one.Object.Name != "Button"))
                seen.Add($"{PathOf(one)} can be used: {one.canBeUsed}");
            foreach (var one in room.GetAllInChildren<PorteScript>())
                seen.Add($"{PathOf(one)} is open: {one.open}");
            foreach (var one in room.GetAllInChildren<GeneratorController>())
                seen.Add($"{PathOf(one)} runs: {one.m_isOn}");
            foreach (var shown in room.GetAllInChildren<MeshRenderer>().GroupBy(PathOf).Where(shown => !shown.Key.Contains("/Button/") && !shown.Key.Contains("/Toy/")))
                seen.Add($"{shown.Key}: {shown.Count()}");
        }
        return seen;
    }

    private static string PathOf(Component one) => string.Join('/', Above(one.Object).Reverse());

    private static IEnumerable<string> Above(SceneObject? one)
    {
        for (; one != null; one = one.Parent)
            yield return one.Name;
    }
}
