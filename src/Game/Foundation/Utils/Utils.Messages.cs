namespace Velorn.Game.Foundation;

/// <summary>Sends batches of messages, each after its own delay.</summary>
public sealed partial class Utils
{
    public void MessengerSend(Messenger[]? messengersToSend) => SendAll(messengersToSend);

    public void MessengerSend(COMPONENT_Messenger[]? messengersToSend) => SendAll(messengersToSend);

    private void SendAll(IDelayedMessage[]? messages)
    {
        if (messages != null)
            StartRoutine(SendNow(messages));
    }

    private static IEnumerator<Wait> SendNow(IDelayedMessage[] messages)
    {
        var waited = 0f;
        foreach (var message in messages.OrderBy(message => message.Delay).ToArray())
        {
            yield return Wait.Seconds(message.Delay - waited);
            waited = message.Delay;
            message.Send();
        }
    }
}
