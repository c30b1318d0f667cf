namespace Velorn.Game.FrontEnd;

/// <summary>
/// At the first start, finds the best picture settings for this computer and shows a notice. Starts with an estimate
/// from the hardware, then measures how long frames of the menu take.
/// </summary>
public sealed partial class MenuController
{
    /// <summary>In seconds. Slower is noticeable.</summary>
    private const float LongestFrame = 1 / 45f;

    /// <summary>Skipped, because the first frames after a change prepare shaders and textures.</summary>
    private const int UnmeasuredFrames = 20;
    private const int MeasuredFrames = 40;

    private const float NoticeStays = 8;

    public Label m_pictureNotice = null!;

    private void CheckDeviceCapabilities()
    {
        if (GameSettings.IsFitted.IsSet || OptionsController.Instance is not { } settings)
            return;
        GameSettings.IsFitted.Value = true;
        StartRoutine(CheckDeviceCapabilitiesRoutine(settings));
    }

    private IEnumerator<Wait> CheckDeviceCapabilitiesRoutine(OptionsController settings)
    {
        yield return Wait.Seconds(0.25f);
        var quality = ClassifyDevice();
        var resolution = PictureSteps.FullResolution;
        settings.SetQuality(quality);
        settings.SetResolution(resolution);
        var times = new float[MeasuredFrames];
        while (true)
        {
            for (var frame = -UnmeasuredFrames; frame < MeasuredFrames; frame++)
            {
                yield return Wait.NextFrame;
                // The game runs slower in the background, so this would measure nothing.
                if (!World.Display.IsFocused)
                    frame = -UnmeasuredFrames;
                else if (frame >= 0)
                    times[frame] = Time.RealDelta;
            }
            // Stop when the player changes the settings himself.
            if (!settings.IsPicture(quality, resolution))
                yield break;
            Array.Sort(times);
            if (times[MeasuredFrames / 2] <= LongestFrame || resolution == PictureSteps.SmallestGoodResolution)
                break;
            if (quality > 0)
                settings.SetQuality(--quality);
            else
                settings.SetResolution(--resolution);
        }
        Log.Info($"Picture quality {quality}, resolution {resolution}");
        // Over a chapter it would cover the first spoken line.
        if (IsInGame)
            yield break;
        m_pictureNotice.Text = Utils.GetLoc("PictureChosen", Utils.GetLoc("QualityLevel_" + quality));
        m_pictureNotice.Object.Parent!.Appear(0.5f);
        for (var end = Time.RealNow + NoticeStays; Time.RealNow < end && !IsInGame;)
            yield return Wait.NextFrame;
        m_pictureNotice.Object.Parent!.Disappear(0.5f);
    }

    /// <summary>An estimate from the number of cores and the memory. It may be too high.</summary>
    private static int ClassifyDevice()
    {
        var (graphics, memory, speed) = (SystemInfo.GraphicsMegabytes, SystemInfo.MemoryMegabytes, SystemInfo.ProcessorMegahertz);
        Log.Info($"RAM: {memory}, Video RAM: {graphics}, Processor: {speed}, Graphics Card Name: {SystemInfo.GraphicsDevice}");
        return graphics <= 128 || memory < 500 || speed < 1000 ? 0
            : graphics < 300 || memory < 768 || speed < 1100 ? 1
            : 2;
    }
}
