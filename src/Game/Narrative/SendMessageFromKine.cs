namespace Velorn.Game.Narrative;

/// <summary>A cinematic's step that sends messages, one by one or all at once.</summary>
public sealed class SendMessageFromKine : Component
{
    public Messenger[] messages = [];
}
