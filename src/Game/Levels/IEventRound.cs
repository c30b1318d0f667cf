namespace Velorn.Game.Levels;

/// <summary>An event level's round, on a component of the scene. The player's death ends it.</summary>
public interface IEventRound
{
    void OnPlayerDeath();
}
