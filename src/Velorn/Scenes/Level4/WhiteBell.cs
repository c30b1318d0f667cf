namespace Velorn.Scenes.Level4;

/// <summary>
/// The bell of the white door. It rings when the door appears, and again until the player has seen the door. Whoever plays without
/// sound reads it.
/// </summary>
internal sealed class WhiteBell : Component
{
    private const float Pause = 14, Reading = 4;

    /// <summary>The cosine of the angle from the middle of the picture at which he notices the door.</summary>
    private const float InSight = 0.8f;

    private float left;

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player)
            return;
        var eye = player.view.Head;
        if (Vector3.Dot(eye.Forward, Vector3.Normalize(Object.Position + Vector3.UnitY - eye.Position)) > InSight)
        {
            Enabled = false;
            if (!Speech.Instance.IsSpeaking)
                InGameUIManager.Instance.HideSubtitles(instant: false);
            return;
        }
        left -= Time.Delta;
        if (left > 0 || Speech.Instance.IsSpeaking)
            return;
        left = Pause;
        Get<AudioSource>()!.Play();
        InGameUIManager.Instance.ShowSubtitle("WhiteBell", Reading, false, false);
    }
}
