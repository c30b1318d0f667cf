namespace Velorn.Game.Devices;

/// <summary>The prompt at a switch that the player looks at.</summary>
public sealed partial class InterrupteurController
{
    private const string Usual = "Activate";

    /// <summary>This switch has the prompt.</summary>
    public bool activationIcon;

    /// <summary>The text's key. Without one it goes by the object's name.</summary>
    public string prompt = "";

    public string localizedInteractionString = "";

    /// <summary>What a shot does to it, as the prompt says it. Nothing for a common switch.</summary>
    internal string NameToTaser => PromptKey is var key && key == Usual ? "" : key;

    public void ShowActivationIcon()
    {
        if (!canBeUsed && !AnswersInVain || busy || LacksTool)
            return;
        UpdateStrings();
        activationIcon = true;
        InGameUIManager.Instance.ShowInteractionSign(localizedInteractionString, "default", Object);
    }

    public void RemoveActivationIcon()
    {
        if (LacksTool)
            return;
        activationIcon = false;
        InGameUIManager.Instance.HideInteractionSign(hasSound: true);
    }

    public void DeactivateIconNow() => activationIcon = false;

    /// <summary>Updates all prompts after the language or input device was changed.</summary>
    public static void UpdateAllStrings()
    {
        foreach (var one in Utils.FindObjectsIncludingInactive<InterrupteurController>())
            one.UpdateStrings();
    }

    public void UpdateStrings()
    {
        if (Object.Name == "BlowTorch" && GameProgress.HasBlowTorch.Value)
            Object.Destroy();
        if (!laserOnly && !isLightLaserSwitch)
            localizedInteractionString = Utils.GetLoc(PromptKey);
    }

    private bool LacksTool => requiresBlowTorch && PlayerBelongings.Instance is not { HasBlowTorch: true };

    private string PromptKey => prompt.Length > 0 ? prompt
        : Object.Parent?.Name is "LightMirrors" or "LightMirrors2" ? "Rotate"
        : Object.Name switch
        {
            "BlowTorch" => "Pickup",
            "CuttableTrap" or "CuttableTrap2" or "CuttableTrap3" => "Cut",
            "Generator" => "Repair",
            "Generator2" => "RestartGenerator",
            "LightLaser" => "TurnOn",
            "BigDoor" => "Open",
            _ => Usual,
        };

    /// <summary>Hides the prompt when the switch is disabled or becomes unusable.</summary>
    private void WithdrawPrompt()
    {
        if (ActivableController.Instance is { } finder && finder.GetActiveSwitchScript() == this)
            finder.RemoveActivationIconFromCurrentObject();
        InGameUIManager.HideSignOf(Object);
    }
}
