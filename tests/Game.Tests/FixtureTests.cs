namespace Velorn.Game.Tests;

public sealed class FixtureTests : GameTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void EveryTestStartsWithFreshStatics(int run)
    {
        Assert.False(VelornSave.HasKey("Run"));
        Assert.True(OptionsController.hintsEnabled);
        VelornSave.SaveKey("Run", run, true);
        GameSettings.Hints.Value = false;
        Assert.NotNull(InGameUIManager.Instance);
    }
}
