/*
 * Passes as long as the test project builds and runs.
 */
namespace Velorn.Game.Tests;

public sealed class PlaceholderTests
{
    [Fact]
    public void Runs() => Assert.True(true);
}
