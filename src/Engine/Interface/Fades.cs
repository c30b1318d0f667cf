namespace Velorn.Engine.Interface;

/// <summary>Something that takes a moment to show its new state.</summary>
internal interface IFades
{
    /// <summary>Moves on by so many real seconds; false when it has arrived.</summary>
    bool Fade(float seconds);
}

/// <summary>What is changing its look right now, so that everything else costs nothing.</summary>
internal sealed class Fades
{
    private readonly List<IFades> running = [];

    public void Add(IFades fading)
    {
        if (!running.Contains(fading))
            running.Add(fading);
    }

    public void Advance(float seconds)
    {
        for (var i = running.Count - 1; i >= 0; i--)
        {
            if (!running[i].Fade(seconds))
                running.RemoveAt(i);
        }
    }
}
