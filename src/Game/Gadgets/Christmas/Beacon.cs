namespace Velorn.Game.Gadgets;

/// <summary>A pillar of light over a goal, seen above the roofs. A small light leads there, from corner to corner: only the goal has a pillar.</summary>
public sealed class Beacon : Component
{
    public SceneObject pillar = null!;
    public GuidingLight guide = null!;

    /// <param name="stop">Where to go first: a corner on the way, or the goal itself.</param>
    public void Lead(Vector3 stop, Vector3 goal)
    {
        Object.Position = stop;
        pillar.Position = goal;
    }
}
