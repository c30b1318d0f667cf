namespace Velorn.Engine.Interface;

/// <summary>Something whose look changes gradually.</summary>
internal interface IFades
{
    /// <summary>Advances by real seconds. Returns false when it has finished.</summary>
    bool Fade(float seconds);
}

/// <summary>The running changes, so that nothing else needs an update.</summary>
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
