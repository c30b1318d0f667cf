/*
 * Runs one routine per batch, which sends the messages in order of their delay.
 */
namespace Velorn.Game.Foundation;

/// <summary>Sends batches of messages, each after its own delay.</summary>
public sealed partial class Utils
{
    public void MessengerSend(IDelayedMessage[]? messengersToSend)
    {
        if (messengersToSend != null)
            StartRoutine(SendNow(messengersToSend));
    }

    private static IEnumerator<Wait> SendNow(IDelayedMessage[] messages)
    {
        var waited = 0f;
        // Delays count from the start of the batch, so 1 and 3 wait 1, then 2; equal delays keep
        // their array order.
        foreach (var message in messages.OrderBy(message => message.Delay).ToArray())
        {
            yield return Wait.Seconds(message.Delay - waited);
            waited = message.Delay;
            message.Send();
        }
    }
}
