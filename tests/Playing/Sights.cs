namespace Velorn.Tests;

/// <summary>
/// Somebody looks all over things that stand close together, from many places. Counted are the views in which the one in the crosshair is
/// not the one that is offered to him.
/// </summary>
internal sealed class Sights(World world, IReadOnlyList<SceneObject> things)
{
    private static readonly float[] across = [-0.85f, 0, 0.85f], up = [0.1f, 0.3f, 0.5f, 0.7f, 0.9f];

    private readonly List<string> wrong = [];

    public int Views { get; private set; }

    public int OfAnother { get; private set; }

    public int OfNone => wrong.Count - OfAnother;

    /// <param name="feet">Where he stands.</param>
    public void From(Vector3 feet)
    {
        var player = Controls.Instance!;
        player.Object.Position = feet + new Vector3(0, PlayerTemplate.Height / 2 + 0.03f, 0);
        for (var frame = 0; frame < 20; frame++)
            world.Advance(1 / 60f);
        foreach (var thing in things)
        {
            var (low, high) = (thing.Get<MeshRenderer>()!.Mesh!.Bounds.Min, thing.Get<MeshRenderer>()!.Mesh!.Bounds.Max);
            foreach (var y in up)
            {
                foreach (var x in across)
                {
                    var goal = thing.ToWorld(new(float.Lerp(low.X, high.X, (1 + x) / 2), float.Lerp(low.Y, high.Y, y), 0));
                    LookAt(player, goal);
                }
            }
        }
    }

    private void LookAt(Controls player, Vector3 goal)
    {
        var way = goal - player.view.Head.Position;
        player.view.Yaw = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
        player.view.Pitch = MathF.Atan2(way.Y, (way with { Y = 0 }).Length()) * Angles.ToDegrees;
        ActivableController.Instance!.currentTestDelay = 0;
        world.Advance(1 / 60f);
        ActivableController.Instance!.currentTestDelay = 0;
        world.Advance(1 / 60f);
        var eye = player.view.Head;
        var (seen, away) = things.Select(thing => (thing, Away(thing, eye))).MinBy(one => one.Item2);
        // Something else stands before it, or it is out of reach.
        if (away > 4.6f || world.Physics.RayCast(eye.Position, eye.Forward, away - 0.05f, out _, GameLayers.Looked, hitTriggers: false))
            return;
        Views++;
        var offered = ActivableController.Instance!.GetActiveSwitchScript() is { activationIcon: true } lever ? lever.Object : null;
        if (offered != null && (offered == seen.Parent || offered.Parent == seen.Parent))
            return;
        if (offered != null)
            OfAnother++;
        wrong.Add($"{offered?.Path ?? "nothing"}{offered?.Position} for {seen.Path} at {goal} from {player.Object.Position}");
    }

    /// <summary>Metres to where the line of sight meets it.</summary>
    private static float Away(SceneObject thing, SceneObject eye)
    {
        var bounds = thing.Get<MeshRenderer>()!.Mesh!.Bounds;
        var (from, way) = (thing.ToLocal(eye.Position), thing.ToLocal(eye.Position + eye.Forward) - thing.ToLocal(eye.Position));
        var (enter, leave) = (0f, float.MaxValue);
        for (var axis = 0; axis < 3; axis++)
        {
            var (near, far) = ((bounds.Min[axis] - from[axis]) / way[axis], (bounds.Max[axis] - from[axis]) / way[axis]);
            (enter, leave) = (MathF.Max(enter, MathF.Min(near, far)), MathF.Min(leave, MathF.Max(near, far)));
        }
        return enter < leave ? enter : float.MaxValue;
    }

    public override string ToString() => $"{Views} views, {OfAnother} offer another, {OfNone} none:\n{string.Join('\n', wrong.Take(30))}";
}
