namespace Velorn.Game.FrontEnd;

/// <summary>Four fingers on the main menu: from then on it offers all chapters, and the settings offer the developer mode.</summary>
public sealed partial class MenuController
{
    private void WatchFingers()
    {
        if (OptionsController.ShowDebugModeOption || m_uiContext != UIContext.MAIN_MENU || World.Input.Touches.Count < 4)
            return;
        OptionsController.ShowDebugModeOption = true;
        pages.Of<MainPage>().Show();
    }
}
