namespace Velorn.Game.Gadgets;

/// <summary>A group of generators. Fires events when the first and when the last has exploded.</summary>
public sealed partial class GeneratorGroupController : Component
{
    public GeneratorController?[] allGenerators = [];
    public EventList onFirstExploded = new();
    public EventList onAllExploded = new();

    /// <summary>The event for the last one was fired.</summary>
    public bool eventsCalled;
    public bool allDestroyed;
    public bool isFirstToExplode = true;

    public bool AreAllDestroyed
    {
        get
        {
            CheckGeneratorStates();
            return allDestroyed;
        }
    }

    public void OnGeneratorExplode(GeneratorController _explodedGenerator)
    {
        if (!allGenerators.Contains(_explodedGenerator))
            return;
        if (AreAllDestroyed)
        {
            if (eventsCalled)
                return;
            eventsCalled = true;
            onAllExploded.Fire();
        }
        else if (isFirstToExplode)
        {
            isFirstToExplode = false;
            onFirstExploded.Fire();
        }
    }

    public void CheckGeneratorStates() => allDestroyed = allGenerators.All(one => !one.Exists() || one.broken);
}
