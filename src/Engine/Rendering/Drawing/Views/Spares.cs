namespace Velorn.Engine.Rendering.Drawing;

/// <summary>Objects to be used again. New ones are made many at once, so that hardly any frame asks for memory.</summary>
internal sealed class Spares<T> where T : class, new()
{
    private const int MadeAtOnce = 500;

    private readonly Stack<T> spares = [];

    public T Take()
    {
        if (spares.Count == 0)
        {
            for (var i = 0; i < MadeAtOnce; i++)
                spares.Push(new T());
        }
        return spares.Pop();
    }

    /// <param name="spare">It must no longer hold on to anything.</param>
    public void Return(T spare) => spares.Push(spare);
}
