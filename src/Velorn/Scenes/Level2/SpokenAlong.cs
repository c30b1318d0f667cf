namespace Velorn.Scenes.Level2;

/// <summary>
/// Keeps a clip in step with the lines that tell of it. Their length differs from language to language, and a voice goes on
/// while the picture stalls. Without the voice, the clip runs by itself.
/// </summary>
internal sealed class SpokenAlong : Component
{
    /// <summary>The part of a difference that is made up for each second.</summary>
    private const float CatchUp = 3, Fastest = 4;

    public ClipState clip = null!;

    /// <summary>The lines, each with the clip's second at which it begins. The last one only marks the end.</summary>
    public (string Line, float At)[] lines = [];

    protected override void OnFrame()
    {
        clip.Speed = 1;
        if (InGameUIManager.Instance.dialogController is not { IsPlaying: true, Clip: { } voice } source)
            return;
        var spoken = 0;
        while (spoken < lines.Length && lines[spoken].Line != voice.Name)
            spoken++;
        if (spoken >= lines.Length - 1)
            return;
        var (from, to) = (lines[spoken].At, lines[spoken + 1].At);
        var due = Smoothing.Lerp(from, to, source.PlaybackTime / voice.Length);
        clip.Speed = Math.Clamp((to - from) / voice.Length + CatchUp * (due - clip.Time), 0, Fastest);
    }
}
