using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// How long a graphics card works on a picture. It tells some pictures later. Nobody waits for that: until then, no other one is
/// measured.
/// </summary>
internal sealed class CardClock(GL gl) : IDisposable
{
    private readonly uint query = gl.GenQuery();
    private bool isRunning, isAsked;

    /// <summary>Of the last picture that was measured, in seconds; 0 before there was any.</summary>
    public float Seconds { get; private set; }

    public void Begin()
    {
        if (isAsked)
        {
            gl.GetQueryObject(query, QueryObjectParameterName.ResultAvailable, out int isTold);
            if (isTold == 0)
                return;
            gl.GetQueryObject(query, QueryObjectParameterName.Result, out ulong nanoseconds);
            Seconds = nanoseconds / 1e9f;
        }
        gl.BeginQuery(QueryTarget.TimeElapsed, query);
        isRunning = true;
    }

    /// <summary>Does nothing when this picture is not measured.</summary>
    public void End()
    {
        if (!isRunning)
            return;
        gl.EndQuery(QueryTarget.TimeElapsed);
        (isRunning, isAsked) = (false, true);
    }

    public void Dispose() => gl.DeleteQuery(query);
}
