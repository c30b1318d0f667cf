namespace Velorn.Game.Narrative;

/// <summary>
/// A recording to collect. It is known by the name of its first line; its lines' names differ only in their last
/// character. Once collected it is gone from the level, and can be heard again from the menu.
/// </summary>
public sealed class Recording : Component
{
    private static readonly Vector3 spin = new(20, 70, 20);

    public string[] dialogs = [];

    /// <summary>Seconds before it is heard.</summary>
    public float delay;

    /// <summary>The part that turns: the child "Mesh" unless another is named.</summary>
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
        InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.RecordingCollected,
            InGameUIManager.NotificationColor.Blue, 0, 2, false);
        ReportProgress(count);
        Controls.Instance?.PlayDialog(dialogs, delay, false, false);
        VelornSave.RequestToSave(true, false);
        World.Analytics.Send("Recording Collected", ("Level", World.Scenes.Active.Name), ("Recording ID", dialogs[0]),
            ("Total Completions", GameProgress.Round.Value));
        Object.Destroy();
    }

    private void ReportProgress(int count)
    {
        if (GameProgress.IsRecordingCounted(Object.Name).TurnOn())
            AchievementsController.Instance.ReportProgress("masterExplorer", (float)count / InGameUIManager.GetTotalGameRecs() * 100);
    }
}
