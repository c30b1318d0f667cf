namespace Velorn.Game.Editor;

public sealed partial class LevelEditorController
{
    /// <summary>A placed object as stored in the level file.</summary>
    public sealed class EditorObjectInfo
    {
        public string objectName = "";
        public string sourceObjName = "";
        public Vector3 position, euler, scale;

        /// <summary>-1 if it has none; then it is not written.</summary>
        public int objectID = -1;

        /// <summary>The device's settings by key, as they were made in the editor. What happens during play does not change them.</summary>
        public Dictionary<string, float> settings = [];

        public List<ConnectionInfo> allConnections = [];

        public int connectionsCount => allConnections.Count;
    }

    /// <summary>A connection: what one device does to another when it is switched on, off, or both.</summary>
    public sealed class ConnectionInfo
    {
        public int connectionIndex;
        public string connectionSourceName = "";
        public string connectionTargetName = "";
        public ConnectionOptions.SourceTrigger sourceTriggerType = ConnectionOptions.SourceTrigger.ACTIVATE;

        /// <summary>One flag for each of the target's actions, in order.</summary>
        public List<bool> targetActionsList = [];
    }
}
