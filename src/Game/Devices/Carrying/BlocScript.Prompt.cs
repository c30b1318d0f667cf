/*
 * Words, shows and hides the key prompt, and sends notices to the Hud. ShowActivationIcon tests
 * whether the thing can be used now, sets activationIcon, lets ChangeIconString choose the text
 * and then shows the sign. RemoveActivationIcon takes back the flag and the sign. The sign is
 * shared between things, and Hud.m_interactionObjectToFollow tells whose it is.
 */
namespace Velorn.Game.Devices;

/// <summary>Its prompts and notices.</summary>
public sealed partial class BlocScript
{
    /// <summary>It has the prompt or is being carried, so it receives the next key press.</summary>
    public bool activationIcon;

    public string localizedInteractionString = "";

    public void ShowActivationIcon()
    {
        // A carried thing gets a prompt only at a slot's insert position, and one that lies
        // somewhere gets none while the player holds another.
        if (activationIcon || isRespawning || activated && !isAtPowerCoreInsertPosition || !canBeUsed || RestsInSlot
            || Player is not { } player || player.belongings.HoldsCube && player.belongings.Cube != this)
            return;
        activationIcon = true;
        // Must come before ShowPrompt, which passes on the stored text as it is.
        ChangeIconString();
        if (m_avoidPlayer.Exists())
        {
            m_avoidPlayer.m_avoidPlayer = false;
            m_avoidPlayer.SetGreenLight();
        }
        ShowPrompt();
    }

    public void RemoveActivationIcon()
    {
        if (!activationIcon)
            return;
        activationIcon = false;
        HidePrompt();
    }

    /// <summary>Updates the prompt's text.</summary>
    public void ChangeIconString() => localizedInteractionString = World.Texts.Get(
        FitsSlots && IsInsertedInPowerCoreSlot() ? "Remove"
        : FitsSlots && m_targetPowerCore.Exists() ? "Insert"
        : activated ? "Drop"
        : "Grab");

    private void ShowPrompt() => Hud.ShowInteractionSign(localizedInteractionString, "default", Object);

    /// <summary>Hides the prompt if it belongs to this thing.</summary>
    private void HidePrompt()
    {
        // Another thing may have the sign by now, and its prompt must stay.
        if (Hud.m_interactionObjectToFollow == Object)
            Hud.HideInteractionSign(hasSound: true);
    }

    private void ForgetOffer()
    {
        if (IsOffered)
            ActivableController.activeCube = null;
    }

    /// <summary>
    /// Ignores the time scale, which Notify doesn't do by default.
    /// </summary>
    private static void RefuseDrop() => Notify(InGameUIManager.NotificationType.CantDropHere,
        InGameUIManager.NotificationColor.Red, 1, ignoresTimeScale: true);

    private static void Notify(InGameUIManager.NotificationType notice, InGameUIManager.NotificationColor colour,
        float seconds, bool ignoresTimeScale = false) =>
        Hud.ShowNotification(notice, colour, 0, seconds, ignoreTimeScale: ignoresTimeScale);
}
