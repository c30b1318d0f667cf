namespace Velorn.Game.FrontEnd;

/// <summary>Loading a level: the loading page until the first picture is ready, a moment of black, then a fade-in.</summary>
public sealed class LevelLoading(MenuController menu)
{
    private SceneLoad? load;
    private Routine? step, fadeIn;

    /// <summary>After a death the level is reloaded behind a short black screen, without the loading page.</summary>
    private bool returnsToSameLevel;

    public LoadingPage Page { get; set; } = null!;

    public bool IsUnderWay { get; private set; }

    private static InGameUIManager Hud => InGameUIManager.Instance;

    private World World => menu.World;

    public void Begin(int scene)
    {
        Stop();
        // Whoever closes the game on the way there goes on there the next time.
        if (World.Scenes.Find((GameScene)scene) is { IsStory: true } next)
            GameProgress.Level.Value = next.Number;
        if (Controls.Instance != null)
            Hud.PrepareForNextLevel();
        step = menu.StartRoutine(Load(scene));
    }

    private IEnumerator<Wait> Load(int scene)
    {
        returnsToSameLevel = scene == World.Scenes.Active.Index;
        World.Time.Scale = 1;
        IsUnderWay = true;
        InGameUIManager.sceneIsLoaded = false;
        Hud.RemoveSavingGameIcon();
        Hud.DeleteSoulEffectsObject();
        World.Input.CapturesPointer = true;
        if (returnsToSameLevel)
        {
            Hud.StartTotalFadeOut(8, true);
            yield return Wait.RealSeconds(0.15f);
        }
        else
        {
            Announce((GameScene)scene);
            yield return Wait.NextFrame;

            Page.ShowLoadingBar();
            yield return Wait.Seconds(0.5f);
        }
        Page.UpdateLoadingBar(0.02f);
        // The black screen of the death is no longer needed.
        Hud.SetWidgetFadesVisible(false);
        if (GUIController.Instance is { } overlay)
            overlay.StartScreenFadeIn(4);
        if (!returnsToSameLevel)
            yield return Wait.Seconds(0.2f);

        Page.UpdateLoadingBar(0.03f);
        load = World.Scenes.LoadInBackground(scene, allowActivation: false);
        // Keeps the bar moving while the load reports no progress.
        for (var assumed = 0f; load.Progress < SceneManager.ReadyToActivate; assumed += World.Time.Delta / 16)
        {
            Page.UpdateLoadingBar(MathF.Min(0.98f, MathF.Min(assumed, 0.95f) + load.Progress));
            yield return Wait.NextFrame;
        }
        Page.UpdateLoadingBar(1);
        yield return Wait.NextFrame;
        while (!returnsToSameLevel && !Page.IsRead)
            yield return Wait.NextFrame;
        Page.IsLeaving = true;

        InGameUIManager.sceneIsLoaded = true;
        load.AllowActivation = true;
    }

    /// <summary>Shows the next level's name. Answers whether the page shows.</summary>
    public bool Announce(GameScene scene)
    {
        if (!World.Scenes.Has(scene))
            return Page.IsShowing;
        Page.Show();
        // In a new game, the first chapter's name is shown later, in the level.
        var isBeginning = Session.IsNewGame && scene == GameScene.Level1;
        Page.Name(scene is >= GameScene.Level1 and <= GameScene.Level5 && !isBeginning ? (int)scene - 1 : null);
        return Page.IsShowing;
    }

    /// <summary>The scene is there, whether it was loaded here or by its name.</summary>
    public void ShowLoaded(SceneEntry scene)
    {
        var wasLoading = IsUnderWay;
        Stop();
        menu.StopRoutine(fadeIn);
        var isLevel = scene.Index > (int)GameScene.Menu;
        if (isLevel)
            World.Input.CapturesPointer = true;
        if (isLevel && wasLoading)
        {
            step = menu.StartRoutine(LeavePage());
            return;
        }
        Page.Hide(atOnce: true);
        if (isLevel)
            Hud.FadeInFromBlack();
    }

    /// <summary>The level is loaded, but its first picture takes a moment: the page stays until then.</summary>
    private IEnumerator<Wait> LeavePage()
    {
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        Page.FillLoadingBar();
        Hud.StartTotalFadeOut(12, true);
        if (!returnsToSameLevel)
            yield return Wait.RealSeconds(0.2f);
        Page.Hide(atOnce: true);
        fadeIn = menu.StartRoutine(FadeIn());
    }

    private IEnumerator<Wait> FadeIn()
    {
        if (!returnsToSameLevel)
            yield return Wait.Seconds(0.4f);
        Hud.StartTotalFadeIn(returnsToSameLevel ? 2 : 1, false);
    }

    public void Cancel()
    {
        Stop();
        Page.Hide(atOnce: true);
    }

    public void Stop()
    {
        menu.StopRoutine(step);
        load?.Drop();
        (step, load, IsUnderWay) = (null, null, false);
    }
}
