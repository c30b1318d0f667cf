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

    private string PickedUpKey => dialogs[0] + "_PickedUp";

    protected override void OnEnable()
    {
        m_mesh ??= Object.FindChild("Mesh");
        if (VelornSave.GetBool(PickedUpKey, false, true))
            Object.Destroy();
    }

    protected override void OnFrame()
    {
        if (m_mesh.Exists())
            m_mesh.LocalRotation *= Angles.FromEuler(spin * Time.Delta);
    }

    public void Pickup()
    {
        VelornSave.SaveKey(PickedUpKey, true, true);
        var count = GameProgress.Recordings.Value + 1;
        GameProgress.Recordings.Value = count;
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
        var reportedKey = Object.Name + "AchivementRegsitred";
        if (VelornSave.GetInt(reportedKey, 0, true) != 0)
            return;
        AchievementsController.Instance.ReportProgress("masterExplorer", (float)count / InGameUIManager.GetTotalGameRecs() * 100);
        VelornSave.SaveKey(reportedKey, 1, true);
    }
}
