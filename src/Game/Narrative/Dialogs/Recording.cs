namespace Velorn.Game.Narrative;

/// <summary>
/// A recording to collect. It is identified by its first line; the names of its lines differ only in the last
/// character. Afterwards it can be replayed from the menu.
/// </summary>
public sealed class Recording : Component
{
    public const int InWholeGame = 15;

    private static readonly Vector3 spin = new(20, 70, 20);

    public string[] dialogs = [];

    /// <summary>Seconds before it is played.</summary>
    public float delay;

    /// <summary>The rotating part. By default the child "Mesh".</summary>
    public SceneObject? m_mesh;

    protected override void OnEnable()
    {
        m_mesh ??= Object.FindChild("Mesh");
        if (GameProgress.HasRecording(dialogs[0]).Value)
            Object.Destroy();
    }

    protected override void OnFrame()
    {
        if (m_mesh.Exists())
            m_mesh.LocalRotation *= Angles.FromEuler(spin * Time.Delta);
    }

    public void Pickup()
    {
        GameProgress.HasRecording(dialogs[0]).Value = true;
        var count = GameProgress.Recordings.CountUp();
        // Long enough to be read while she already speaks.
        InGameUIManager.Instance.notices.Show(InGameUIManager.NotificationType.RecordingCollected, InGameUIManager.NotificationColor.Blue, 0, 4,
            text: NoticeTexts.OfFound(dialogs[0]));
        ReportProgress(count);
        InGameUIManager.Instance.PlayDialog(dialogs, delay);
        VelornSave.RequestToSave(true, false);
        World.Analytics.Send("Recording Collected", ("Level", World.Scenes.Active.Name), ("Recording ID", dialogs[0]),
            ("Total Completions", GameProgress.Round.Value));
        Object.Destroy();
    }

    private void ReportProgress(int count)
    {
        if (GameProgress.IsRecordingCounted(Object.Name).TurnOn())
            AchievementsController.Instance.ReportProgress("masterExplorer", (float)count / InWholeGame * 100);
    }
}
