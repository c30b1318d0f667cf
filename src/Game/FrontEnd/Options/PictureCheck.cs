namespace Velorn.Game.FrontEnd;

/// <summary>
/// Finds the best picture settings for this computer: at the first start quickly, with a notice, starting with an estimate from
/// the hardware. Unless the player chooses them himself, they are corrected later where a chapter or another start is slower
/// or faster.
/// </summary>
public sealed class PictureCheck : Component
{
    /// <summary>Medians in a row that must be too slow before the picture is changed in play.</summary>
    private const int Patience = 3;

    private const float NoticeStays = 8;

    internal Label Notice { get; private set; } = null!;

    private static bool IsInGame => IMenu.Current is { IsInGame: true };

    public static void AddTo(SceneObject frontEnd)
    {
        var holder = new SceneObject("Picture notice", frontEnd, active: false);
        holder.Add<Panel>();
        var label = holder.AddLabel("Text", "", new Vector2(820, 80), alignment: TextAlignment.Right);
        (label.FontSize, label.Colour, label.Shadow) = (Theme.SmallSize, Theme.Dust, 0.8f);
        label.Object.Add<Anchors>(anchors => (anchors.Right, anchors.Bottom) = (new Anchor(1, -Theme.Margin), new Anchor(0, 3 * Theme.Gap)));
        frontEnd.Add<PictureCheck>(check => check.Notice = label);
    }

    public void Begin()
    {
        StopRoutine(nameof(FitPicture));
        if (OptionsController.Instance is not { } settings || GameSettings.IsFitted is { IsSet: true, Value: false })
            return;
        StartRoutine(FitPicture(settings, isFirst: !GameSettings.IsFitted.IsSet));
    }

    private IEnumerator<Wait> FitPicture(OptionsController settings, bool isFirst)
    {
        GameSettings.IsFitted.Value = true;
        yield return Wait.Seconds(0.25f);
        if (isFirst)
            settings.SetPicture(ClassifyDevice());
        var (scene, fitting) = (World.Scenes.Active, new PictureFitting(OptionsController.PicturePlace));
        while (true)
        {
            // Until the player makes up his own.
            if (OptionsController.PicturePlace is var place && (place < 0 || place != fitting.Place))
                break;
            yield return Wait.NextFrame;
            // The game runs slower in the background, so this would measure nothing.
            if (!World.Display.IsFocused)
                fitting.StartAgain();
            else if (OptionsController.PicturePlace == fitting.Place && HasChanged())
                settings.SetPicture(fitting.Place);
            if (isFirst && fitting.IsSettled)
            {
                isFirst = false;
                Log.Info($"Picture {fitting.Place} of {PictureSteps.Line.Length - 1}");
                // Over a chapter it would cover the first spoken line.
                if (!IsInGame)
                    StartRoutine(ShowPictureNotice());
            }
        }
        GameSettings.IsFitted.Value = false;

        bool HasChanged()
        {
            if (World.Scenes.Active == scene)
                return fitting.Take(Time.RealDelta, World.Display.FrameWork, World.Display.RefreshRate, isFirst ? 1 : Patience);
            scene = World.Scenes.Active;
            return fitting.BeginScene();
        }
    }

    private IEnumerator<Wait> ShowPictureNotice()
    {
        Notice.Text = Utils.GetLoc("PictureChosen", Utils.GetLoc("QualityLevel_" + GameSettings.Quality.Value));
        Notice.Object.Parent!.Appear(0.5f);
        for (var end = Time.RealNow + NoticeStays; Time.RealNow < end && !IsInGame;)
            yield return Wait.NextFrame;
        Notice.Object.Parent!.Disappear(0.5f);
    }

    /// <summary>An estimate from the memory and the processor, as a place on the line. It may be too good.</summary>
    private static int ClassifyDevice()
    {
        var (graphics, memory, speed) = (SystemInfo.GraphicsMegabytes, SystemInfo.MemoryMegabytes, SystemInfo.ProcessorMegahertz);
        Log.Info($"RAM: {memory}, Video RAM: {graphics}, Processor: {speed}, Graphics Card Name: {SystemInfo.GraphicsDevice}");
        return graphics <= 128 || memory < 500 || speed < 1000 ? 2
            : graphics < 300 || memory < 768 || speed < 1100 ? 1
            : 0;
    }
}
