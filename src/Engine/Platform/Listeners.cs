namespace Velorn.Engine.Platform;

/// <summary>Calls all listeners. An exception of one is logged and does not stop the others.</summary>
internal static class Listeners
{
    public static void Tell<T>(ReadOnlySpan<Delegate> listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in listeners)
        {
            try
            {
                call((T)listener);
            }
            catch (Exception error)
            {
                Log.ErrorAt($"listener {listener.Method.DeclaringType?.Name}.{listener.Method.Name}", error);
            }
        }
    }
}
