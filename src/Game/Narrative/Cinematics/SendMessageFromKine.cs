namespace Velorn.Game.Narrative;

/// <summary>
/// Messages sent by a cinematic's clip, by number. If the cinematic is skipped, the remaining ones are
/// sent at once.
/// </summary>
public sealed partial class SendMessageFromKine : Component
{
    private readonly HashSet<int> alreadySentIds = [];
    private bool kineWasCanceled;

    public Messenger[] m_messages = [];

    protected override void OnEnable() => Forget();

    protected override void OnDisable() => Forget();

    public void SendAllMessagesNow()
    {
        foreach (var message in m_messages)
            message.Send();
    }

    public void OnKineCancelled()
    {
        for (var id = 0; id < m_messages.Length; id++)
        {
            if (alreadySentIds.Add(id))
                m_messages[id].Send();
        }
        kineWasCanceled = true;
    }

    private void Forget()
    {
        kineWasCanceled = false;
        alreadySentIds.Clear();
    }
}
