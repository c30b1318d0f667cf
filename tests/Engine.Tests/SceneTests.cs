namespace Velorn.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_new_object_is_active()
    {
        Assert.True(new SceneObject("Lamp").ActiveInHierarchy);
    }
}
