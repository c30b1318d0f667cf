namespace Velorn.Game.Foundation;

/// <summary>Passes this object's collision events on to its parent.</summary>
public sealed class SendCollisionToParent : Component
{
    protected override void OnContactEnter(Contact contact) => Tell(nameof(OnContactEnter), contact);

    protected override void OnContactExit(Contact contact) => Tell(nameof(OnContactExit), contact);

    private void Tell(string message, Contact contact)
    {
        if (Object.Parent is { } parent)
            parent.SendRequired(message, contact);
        else
            Log.Error($"{Path} has no parent to tell of a contact");
    }
}
