namespace Velorn.Engine.Platform;

/// <summary>Takes named events with their fields, for a service that counts what players do.</summary>
public interface IAnalytics
{
    void Send(string name, params (string Field, object Value)[] fields);
}

/// <summary>A desktop has no such service: nothing leaves the machine.</summary>
public sealed class NoAnalytics : IAnalytics
{
    public void Send(string name, params (string Field, object Value)[] fields) { }
}
