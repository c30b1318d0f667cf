/*
 * Checks that ObjectBasedOnAge swaps a picture for a milder one unless the saved birth year is
 * plausible and old enough.
 */
namespace Velorn.Game.Tests.FrontEnd;

public sealed class PlayerAgeTests : GameTest
{
    [Theory]
    [InlineData(null, false), InlineData("abcd", false), InlineData("1900", false), InlineData("-14", false), InlineData("-15", true)]
    public void OnlyWhoIsKnownToBeOlderSeesIt(string? year, bool isShown)
    {
        // A leading minus counts back from the current year, so -15 means fifteen years ago and
        // passes while -14 does not. Null saves nothing.
        if (year != null)
            VelornSave.SaveKey("Player_Birth_Year", year[0] == '-' ? (DateTime.Now.Year + int.Parse(year)).ToString() : year, true);
        var (picture, milder) = (new SceneObject("Picture"), new SceneObject("Milder one", active: false));
        new SceneObject("Frame").Add<ObjectBasedOnAge>(made => (made.disableIfLowerThan, made.enableIfLowerThan) = ([picture], [milder]));
        Pass(0.1f);
        Assert.Equal((isShown, !isShown), (picture.Active, milder.Active));
        var age = new SceneObject("Age").Add<PlayerAgeLabel>();
        Assert.Equal(year?[0] == '-', age.Object.Active);
    }
}
