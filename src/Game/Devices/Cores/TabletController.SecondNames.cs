namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class TabletController
{
    public bool useRandomSpawn;
    public SceneObject[] randomSpawnPoints = [];
    public float GetRemainingTime() => remainingTime;

    /// <summary>Moves it to a random place, which is also its new respawn point.</summary>
    public void PerformRandomSpawn()
    {
        if (!useRandomSpawn || OptionsController.speedRunMode || Controls.PickRandom(randomSpawnPoints) is not { } place || !place.Exists())
            return;
        Object.SetPose(place.Position, place.Rotation);
        if (associatedBlocScript != null)
            associatedBlocScript.m_overrideRespawnPoint = place;
    }
}
