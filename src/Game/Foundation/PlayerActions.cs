namespace Velorn.Game.Foundation;

/// <summary>
/// Everything the player can do. The order is that of the controls list in the settings. In that list a name with
/// "HIDDEN_" never shows, "PC_Only_" only among keys, "Controller_Only_" only among gamepad buttons.
/// </summary>
public sealed class PlayerActions : ActionSet
{
    public PlayerActions(InputSystem input) : base(input)
    {
        None = Add("HIDDEN_None");
        MoveForwards = Add("PC_Only_MoveForward");
        MoveBackwards = Add("PC_Only_MoveBackwards");
        MoveLeft = Add("PC_Only_MoveLeft");
        MoveRight = Add("PC_Only_MoveRight");
        UIUp = Add("HIDDEN_UIUp");
        UIDown = Add("HIDDEN_UIDown");
        UILeft = Add("HIDDEN_UILeft");
        UIRight = Add("HIDDEN_UIRight");
        QuickSaveController = Add("HIDDEN_QuickSave");
        QuickLoadController = Add("HIDDEN_QuickLoad");
        Jump = Add("JumpOrJetpack");
        Respawn = Add("HIDDEN_Respawn");
        Interact = Add("Interact");
        Crouch = Add("Crouch");
        Aim = Add("HoldToShowTaser");
        ToggleAim = Add("ToggleShowTaser");
        ToggleAimStabilizer = Add("PC_Only_ToggleAimStabilizer");
        ToggleHover = Add("PC_Only_ToggleHover");
        Shoot = Add("ShootTaser");
        Dodge = Add("Dodge");
        ToggleFlashlight = Add("ToggleFlashlight");
        ZoomIn = Add("ZoomIn");
        ZoomOut = Add("ZoomOut");
        Sprint = Add("Controller_Only_Sprint");
        ToggleConcentration = Add("ToggleHyperSpeed");
        Heal = Add("UseHealthpack");
        ShowStats = Add("ShowStats");
        Reload = Add("ReloadTaserUsingClip");
        SprintKeyboard = Add("PC_Only_SprintWithKeyboard");
        KeyboardSpace = Add("HIDDEN_SpaceKeyboard");
        DirectionalLeft = Add("HIDDEN_DirectionalPadLeft");
        DirectionalRight = Add("HIDDEN_DirectionalPadRight");
        DirectionalUp = Add("HIDDEN_DirectionalPadUp");
        DirectionalDown = Add("HIDDEN_DirectionalPadDown");
        SkipCutscene = Add("HIDDEN_SkipCutScene");
        Pause = Add("HIDDEN_Pause");
        Cancel = Add("HIDDEN_Cancel");
        SetDefaults = Add("HIDDEN_SetDefaults");
        Delete = Add("HIDDEN_Delete");
        Submit = Add("HIDDEN_Submit");
        TouchpadClick = Add("HIDDEN_TouchpadClick");
        CameraXLeft = Add("HIDDEN_CameraXLeft");
        CameraXRight = Add("HIDDEN_CameraXRight");
        CameraYUp = Add("HIDDEN_CameraYUp");
        CameraYDown = Add("HIDDEN_CameraYDown");
        MouseXLeft = Add("HIDDEN_MouseXLeft");
        MouseXRight = Add("HIDDEN_MouseXRight");
        MouseYUp = Add("HIDDEN_MouseYUp");
        MouseYDown = Add("HIDDEN_MouseYDown");
        LeftClick = Add("HIDDEN_LeftClick");
        RightClick = Add("HIDDEN_RightClick");
        TabLeft = Add("HIDDEN_LeftBumper");
        TabRight = Add("HIDDEN_RightBumper");

        Move = Combine(MoveLeft, MoveRight, MoveBackwards, MoveForwards);
        DirectionalMove = Combine(DirectionalLeft, DirectionalRight, DirectionalDown, DirectionalUp);
        UINavigate = Combine(UILeft, UIRight, UIDown, UIUp);
        Look = Combine(CameraXLeft, CameraXRight, CameraYDown, CameraYUp);
        MouseOnly = Combine(MouseXLeft, MouseXRight, MouseYDown, MouseYUp);
    }

    /// <summary>Never answers. Its first binding stands for "nothing bound".</summary>
    public InputAction None { get; }

    public InputAction MoveForwards { get; }
    public InputAction MoveBackwards { get; }
    public InputAction MoveLeft { get; }
    public InputAction MoveRight { get; }
    public InputAction UIUp { get; }
    public InputAction UIDown { get; }
    public InputAction UILeft { get; }
    public InputAction UIRight { get; }
    public InputAction QuickSaveController { get; }
    public InputAction QuickLoadController { get; }
    public InputAction Jump { get; }
    public InputAction Respawn { get; }
    public InputAction Interact { get; }
    public InputAction Crouch { get; }
    public InputAction Aim { get; }
    public InputAction ToggleAim { get; }
    public InputAction ToggleAimStabilizer { get; }
    public InputAction ToggleHover { get; }
    public InputAction Shoot { get; }
    public InputAction Dodge { get; }
    public InputAction ToggleFlashlight { get; }
    public InputAction ZoomIn { get; }
    public InputAction ZoomOut { get; }
    public InputAction Sprint { get; }
    public InputAction ToggleConcentration { get; }
    public InputAction Heal { get; }
    public InputAction ShowStats { get; }
    public InputAction Reload { get; }
    public InputAction SprintKeyboard { get; }
    public InputAction KeyboardSpace { get; }
    public InputAction DirectionalLeft { get; }
    public InputAction DirectionalRight { get; }
    public InputAction DirectionalUp { get; }
    public InputAction DirectionalDown { get; }
    public InputAction SkipCutscene { get; }
    public InputAction Pause { get; }
    public InputAction Cancel { get; }
    public InputAction SetDefaults { get; }
    public InputAction Delete { get; }
    public InputAction Submit { get; }
    public InputAction TouchpadClick { get; }
    public InputAction CameraXLeft { get; }
    public InputAction CameraXRight { get; }
    public InputAction CameraYUp { get; }
    public InputAction CameraYDown { get; }
    public InputAction MouseXLeft { get; }
    public InputAction MouseXRight { get; }
    public InputAction MouseYUp { get; }
    public InputAction MouseYDown { get; }
    public InputAction LeftClick { get; }
    public InputAction RightClick { get; }
    public InputAction TabLeft { get; }
    public InputAction TabRight { get; }

    public TwoAxisAction Move { get; }
    public TwoAxisAction DirectionalMove { get; }
    public TwoAxisAction UINavigate { get; }
    public TwoAxisAction Look { get; }
    public TwoAxisAction MouseOnly { get; }
}
