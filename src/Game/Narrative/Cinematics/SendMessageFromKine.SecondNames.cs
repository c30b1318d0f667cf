namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class SendMessageFromKine
{
    /// <summary>Called by the clip.</summary>
    public void SendMessageNowByID(int _id)
    {
        if (kineWasCanceled || _id < 0 || _id >= m_messages.Length)
            return;
        alreadySentIds.Add(_id);
        m_messages[_id].Send();
    }
}
