namespace Velorn.Game.Devices;

/// <summary>A switch or keypad, and what it sets going.</summary>
public sealed partial class InterrupteurController : Component
{
    /// <summary>Sent in this order, at once, when the switch goes on.</summary>
    public Messenger[] messagesOnActivate = [];

    /// <summary>Sent in this order, at once, when the switch goes off.</summary>
    public Messenger[] messagesOnDeactivate = [];

    public SceneObject[] objectsToEnableOnly = [];
    public SceneObject[] objectsToActivate = [];

    public bool activated;
    public bool canBeUsed = true;
    public bool busy;
    public bool ignoreLaser;

    /// <summary>What the keypad's display shows.</summary>
    public string KeypadInputText { get; private set; } = "";

    public bool IsKeypadSolved { get; private set; }

    /// <summary>Used with the hand or a finger.</summary>
    public void FingerHit() => Activate();

    public void Activate()
    {
        if (!canBeUsed || busy)
            return;
        activated = !activated;
        foreach (var message in activated ? messagesOnActivate : messagesOnDeactivate)
            message.Send();
        if (!activated)
            return;
        foreach (var enabled in objectsToEnableOnly)
            enabled.SetActive(true);
        foreach (var target in objectsToActivate)
            target.Send(nameof(Activate));
    }

    /// <summary>Makes the switch unusable for good.</summary>
    public void IsNowUnusable() => canBeUsed = false;

    public void UpdateKeypadInputText(string text) => KeypadInputText = text;

    public void KeypadIsAlreadySuccessful() => IsKeypadSolved = true;

    /// <summary>Refreshes the prompt of every switch, after the language or the input device changed.</summary>
    public static void UpdateAllStrings()
    {
        foreach (var one in Utils.FindObjectsIncludingInactive<InterrupteurController>())
            one.UpdateStrings();
    }

    private void UpdateStrings() { }

    private void DisableAssociatedPointLight() { }
}
