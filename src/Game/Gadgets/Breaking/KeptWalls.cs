namespace Velorn.Game.Gadgets;

/// <summary>
/// Remembers which of a room's walls were broken, so that a death does not close them again: the checkpoint at which the player
/// comes back restores them.
/// </summary>
public sealed class KeptWalls : Component
{
    private const char Whole = '0', Broken = '1';

    public DestructibleWall[] walls = [];

    private Saved<string> Kept => Saved.Text("Walls_" + Object.Name);

    /// <summary>To be called when one breaks, and on the way in: an earlier visit may have left something.</summary>
    public void Keep() => Kept.Value = string.Concat(walls.Select(wall => wall.broken ? Broken : Whole));

    public void Restore()
    {
        foreach (var (wall, state) in walls.Zip(Kept.Value))
        {
            if (state != Broken)
                continue;
            wall.FakeBreak();
            wall.broken = true;
        }
    }
}
