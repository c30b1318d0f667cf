namespace Velorn.Game.Player;

/// <summary>A mini-game, a keypad or a console has the screen: the player stands still, and his HUD is away.</summary>
internal sealed class MiniGame(Controls player)
{
    private Camera? camera;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static MiniGame? Instance => Controls.Instance?.miniGame;

    /// <summary>The game wants the mouse's movement and no pointer, which would stop at the screen's edge. Until it ends.</summary>
    public bool TakesMouse { get; set; }

    private static InGameUIManager Hud => Controls.Hud;

    public void Begin()
    {
        TakesMouse = false;
        player.control.Take(HeldBy.MiniGame);
        player.control.IsPageClosing = false;
        ShowCamera(true);
        Hud.ShowFuelBar(false, 0, 0);
        Hud.ShowHealthBar(false, false);
        Hud.ShowSpeed(false);
        player.jetpack.CutOff();
        player.StopAllMovement();
        Hud.ShowTouchControls(false);
        player.fingers.LetGo();
        player.ForceHideTaser();
    }

    /// <summary>Its page begins to close. Whoever turns away now is already followed.</summary>
    public void Close() => player.control.IsPageClosing = true;

    public void End()
    {
        player.control.Give(HeldBy.MiniGame);
        player.control.IsPageClosing = false;
        ShowCamera(false);
        Hud.ShowTouchControls(true);
        if (OptionsController.speedRunMode)
            Hud.ShowSpeed(true);
        if (player.health.IsLow())
            player.health.BeatHeart();
        player.buttons.MoveTaser();
        player.World.Input.CapturesPointer = true;
    }

    private void ShowCamera(bool state)
    {
        if (!camera.Exists())
            camera = player.World.Find("2DGUI/Camera")?.Get<Camera>();
        if (camera.Exists())
            camera.Enabled = state;
    }
}
