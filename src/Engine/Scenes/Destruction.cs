namespace Velorn.Engine.Scenes;

/// <summary>Objects and components to destroy at the end of this frame or a later one.</summary>
internal sealed class Destruction(Clock clock)
{
    private readonly List<(SceneObject Object, double Due)> objects = [];
    private readonly List<Component> components = [];

    public void Add(SceneObject condemned, float afterSeconds) =>
        objects.Add((condemned, clock.PreciseNow + MathF.Max(0, afterSeconds)));

    public void Add(Component condemned) => components.Add(condemned);

    public void Run()
    {
        // Destroy hooks may add more, which end in the same frame.
        for (var i = 0; i < components.Count; i++)
            components[i].Object.Detach(components[i]);
        components.Clear();
        for (var i = 0; i < objects.Count; i++)
        {
            if (objects[i].Due <= clock.PreciseNow)
                objects[i].Object.DestroyNow();
        }
        Forget();
    }

    /// <summary>Lets go of what is gone already.</summary>
    public void Forget() => objects.RemoveAll(static condemned => condemned.Object.IsGone);
}
