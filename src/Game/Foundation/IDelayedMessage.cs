namespace Velorn.Game.Foundation;

/// <summary>A message record that can go out in a batch, each after its own delay.</summary>
internal interface IDelayedMessage
{
    float Delay { get; }

    void Send();
}
