/*
 * Sorts what enters its trigger by tag, and sets only the position, so rotation stays as it was.
 */
namespace Velorn.Game.Devices;

/// <summary>Teleports everything that enters to another place.</summary>
public sealed class ForceTeleport : Component
{
    public bool considerPlayer = true;
    public bool considerCubes = true;
    /// <summary>
    /// Without a point, that kind is not moved.
    /// </summary>
    public SceneObject? forceTPPoint_Player;
    public SceneObject? forceTPPoint_Cubes;

    protected override void OnTriggerEnter(Collider other)
    {
        if (considerPlayer && other.Object.Tag == "Player" && forceTPPoint_Player.Exists() && Controls.Instance is { } player)
        {
            Log.Info("Teleport player out of denied area");
            // Moves the object that holds the controls, whichever collider tagged as the player
            // came in.
            player.Object.Position = forceTPPoint_Player.Position;
        }
        else if (considerCubes && other.Object.Tag == "Bloc" && forceTPPoint_Cubes.Exists())
        {
            Log.Info("Teleport cube out of denied area");
            other.Object.Position = forceTPPoint_Cubes.Position;
        }
    }
}
