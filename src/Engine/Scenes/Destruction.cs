namespace Velorn.Engine.Scenes;

/// <summary>What is to end at the close of this frame, or of a later one.</summary>
internal sealed class Destruction(Clock clock)
{
    private readonly List<(SceneObject Object, double Due)> objects = [];
    private readonly List<Component> components = [];

    public void Add(SceneObject condemned, float afterSeconds) =>
        objects.Add((condemned, clock.PreciseNow + MathF.Max(0, afterSeconds)));

    public void Add(Component condemned) => components.Add(condemned);

    public void Run()
    {
        // Destroy hooks may condemn more; that ends in the same frame too.
        for (var i = 0; i < components.Count; i++)
            components[i].Object.Detach(components[i]);
        components.Clear();
        for (var i = 0; i < objects.Count; i++)
        {
            if (objects[i].Due <= clock.PreciseNow)
                objects[i].Object.DestroyNow();
        }
        objects.RemoveAll(static condemned => condemned.Object.IsGone);
    }
}
