namespace Velorn.Game.Foundation;

/// <summary>A message that can be sent in a batch, after its own delay.</summary>
public interface IDelayedMessage
{
    float Delay { get; }

    void Send();
}
