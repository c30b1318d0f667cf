namespace Velorn.Game.Tests;

/// <summary>Which season is on, and what it changes in a level.</summary>
public sealed class SeasonTests : GameTest
{
    private static readonly string[] none = [];

    private MenuController Start(int month, int day)
    {
        Seasons.today = () => new DateTime(2026, month, day);
        return FrontEndTemplate.Build(World);
    }

    [Theory]
    [InlineData(9, 30, "")]
    [InlineData(10, 1, Seasons.Halloween)]
    [InlineData(11, 30, Seasons.Halloween)]
    [InlineData(12, 1, "")]
    [InlineData(12, 3, "")]
    [InlineData(12, 4, Seasons.Christmas)]
    [InlineData(1, 8, Seasons.Christmas)]
    [InlineData(1, 9, "")]
    public void ARunBeginsInTheSeasonOfTheCalendar(int month, int day, string season)
    {
        Start(month, day);
        Assert.Equal(season, Seasons.Chosen);
        Assert.Equal(season == Seasons.Halloween, MenuController.ShouldDisplayHalloweenEvent());
        Assert.Equal(season == Seasons.Christmas, MenuController.ShouldDisplayXMASEvent());
    }

    [Fact]
    public void ASeasonThatWasSwitchedOffStaysOffUntilItComesAgain()
    {
        Start(12, 24).SetNewUserMod("None", true);
        Assert.Equal("", StartAgain(2026, 12, 25));
        Assert.Equal("", StartAgain(2027, 1, 2));
        Assert.Equal(Seasons.Halloween, StartAgain(2027, 10, 2));
        Assert.Equal(Seasons.Christmas, StartAgain(2027, 12, 24));

        string StartAgain(int year, int month, int day)
        {
            MenuController.GetInstance()!.Object.Destroy();
            PassFrames(1);
            SeasonChoice.WasChecked = false;
            Seasons.today = () => new DateTime(year, month, day);
            FrontEndTemplate.Build(World);
            return Seasons.Chosen;
        }
    }

    [Fact]
    public void OutOfItsWeeksASeasonWaitsForWhatIsHidden()
    {
        var menu = Start(6, 1);
        SeasonChoice.Choose("VelornXMAS");
        SeasonChoice.Choose(Seasons.Halloween);
        Assert.Equal("", Seasons.Chosen);
        MenuController.SetHalloweenUnlocked(true);
        SeasonChoice.Choose(Seasons.Halloween);
        Assert.True(MenuController.ShouldDisplayHalloweenEvent());
        // Christmas is refused, and Halloween stays.
        SeasonChoice.Choose("VelornXMAS");
        Assert.True(MenuController.ShouldDisplayHalloweenEvent());
        SeasonChoice.Choose("None");
        Assert.False(MenuController.ShouldDisplayHalloweenEvent() || MenuController.ShouldDisplayXMASEvent());
    }

    /// <summary>The notice says that it waits in the menu, and it does, also at Christmas.</summary>
    [Fact]
    public void WhatWasFoundOpensItsEventWhateverIsChosen()
    {
        Start(12, 24);
        Assert.Equal((false, true), (Seasons.OffersHalloween, Seasons.OffersChristmas));
        MenuController.SetHalloweenUnlocked(true);
        Assert.Equal((true, true), (Seasons.OffersHalloween, Seasons.OffersChristmas));
        Seasons.Chosen = "";
        Assert.Equal((true, false), (Seasons.OffersHalloween, Seasons.OffersChristmas));
    }

    [Fact]
    public void DecorationsAndSnowFollowTheChoiceInTheLevelThatIsPlayed()
    {
        World.Scenes.Add(GameScene.Level1, () => new Dressed());
        var menu = Start(12, 24);
        World.Scenes.Load(GameScene.Level1);
        PassFrames(2);
        Assert.Equal(["Wreath", "snow"], Seen());
        MenuController.SetHalloweenUnlocked(true);
        SeasonChoice.Choose(Seasons.Halloween);
        Assert.Equal(["Lantern", "stone"], Seen());
        SeasonChoice.Choose("None");
        Assert.Equal(["stone"], Seen());

        string[] Seen() => [.. World.Find("Lantern") != null ? ["Lantern"] : none, .. World.Find("Wreath") != null ? ["Wreath"] : none,
            World.Find("Roof")!.Get<MeshRenderer>()!.Material!.Name];
    }

    private sealed class Dressed : Scene
    {
        public override void Build(World world)
        {
            new SceneObject("Lantern").Add<EnableOnHalloweenOnly>();
            new SceneObject("Wreath").Add<EnableOnXmasOnly>();
            var roof = new SceneObject("Roof");
            roof.Add<MeshRenderer>(renderer => renderer.Material = new Material("stone"));
            roof.Add<SnowIfXmas>(snow => snow.snowMat = new Material("snow"));
        }
    }
}
