namespace Velorn.Game.FrontEnd;

/// <summary>Puts the front-end together: its page tree, its pages, its pop-up and its sounds.</summary>
public static class FrontEndTemplate
{
    private static readonly Vector2 wholeScreen = new(8000, 4000);

    public static MenuController Build(World world) => world.Build(() => Make(world));

    private static MenuController Make(World world)
    {
        var frontEnd = new SceneObject(world, "MainMenu");
        GameTitle.MakePage(frontEnd);
        frontEnd.FindChild("Camera")!.Add<CustomInputCamera>();
        // Behind the pages, over the game.
        var occluder = frontEnd.AddSprite("Occluder", "Square", wholeScreen, Colour.Black).Object;
        occluder.SetActive(false);
        var voice = frontEnd.Add<AudioSource>(source => source.Group = SoundGroup.Interface);
        return frontEnd.Add<MenuController>(menu =>
        {
            menu.m_occluder = occluder;
            menu.m_uiAudioSource = voice;
            var mainPage = MainPage.Build(frontEnd);
            menu.AddPage(MenuController.UIContext.MAIN_MENU, mainPage);
            menu.AddPage(MenuController.UIContext.PAUSE, mainPage);
            menu.AddPage(MenuController.UIContext.CHAPTERS, ChaptersPage.Build(frontEnd));
            menu.AddPage(MenuController.UIContext.OPTIONS_PAGE, OptionsController.Build(frontEnd, menu));
            menu.AddPage(MenuController.UIContext.TASER_CUSTOMIZATION, TaserCustomizationPage.Build(frontEnd));
            menu.m_pictureNotice = BuildPictureNotice(frontEnd);
            menu.m_loadingPage = LoadingPage.Build(frontEnd);
            menu.m_popupController = PopupTemplate.Build(frontEnd);
            menu.m_pleaseWait = BuildPleaseWait(frontEnd);
        });
    }

    /// <summary>In the corner that stays free in the menu and in play, when the picture has been chosen by itself.</summary>
    private static Label BuildPictureNotice(SceneObject frontEnd)
    {
        var notice = new SceneObject("Picture notice", frontEnd, active: false);
        notice.Add<Panel>();
        var label = notice.AddLabel("Text", "", new Vector2(820, 80), alignment: TextAlignment.Right);
        (label.FontSize, label.Colour, label.Shadow) = (Theme.SmallSize, Theme.Dust, 0.8f);
        label.Object.Add<Anchors>(anchors => (anchors.Right, anchors.Bottom) = (new Anchor(1, -Theme.Margin), new Anchor(0, Theme.Gap)));
        return label;
    }

    private static SceneObject BuildPleaseWait(SceneObject frontEnd)
    {
        var overlay = new SceneObject("Please wait", frontEnd, active: false);
        overlay.Add<Panel>(panel => panel.Order = 200);
        overlay.AddSprite("Sheet", "Square", wholeScreen, Theme.Ink.WithAlpha(0.8f)).Object.Add<HitArea>();
        overlay.AddLabel("Text", "", new Vector2(800, 120));
        return overlay;
    }
}
