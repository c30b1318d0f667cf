namespace Velorn.Engine.Platform;

/// <summary>Receives events for usage statistics.</summary>
public interface IAnalytics
{
    void Send(string name, params (string Field, object Value)[] fields);
}

/// <summary>Discards them: nothing leaves the computer.</summary>
public sealed class NoAnalytics : IAnalytics
{
    public void Send(string name, params (string Field, object Value)[] fields) { }
}
