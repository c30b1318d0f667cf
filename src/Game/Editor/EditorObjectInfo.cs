namespace Velorn.Game.Editor;

public sealed partial class LevelEditorController
{
    /// <summary>What the level file says of a placed object.</summary>
    public sealed class EditorObjectInfo
    {
        public string objectName = "";
        public string sourceObjName = "";
        public Vector3 position, euler, scale;

        /// <summary>-1: it never got one, and is not written.</summary>
        public int objectID = -1;

        /// <summary>The device's settings by their keys. A hidden device has none, and starts with the usual ones.</summary>
        public Dictionary<string, float> settings = [];

        public List<ConnectionInfo> allConnections = [];

        public int connectionsCount => allConnections.Count;
    }

    /// <summary>What one device does to another thing when it goes on, off, or both.</summary>
    public sealed class ConnectionInfo
    {
        public int connectionIndex;
        public string connectionSourceName = "";
        public string connectionTargetName = "";
        public ConnectionOptions.SourceTrigger sourceTriggerType = ConnectionOptions.SourceTrigger.ACTIVATE;

        /// <summary>One for each action of the target's kind, in its order.</summary>
        public List<bool> targetActionsList = [];
    }
}
