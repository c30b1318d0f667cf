namespace Velorn.Scenes.Yard;

/// <summary>A brick wall that a lever strikes and puts up again, and cardboard boxes to kick and to shoot.</summary>
internal sealed class BreakingBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var wall = Brickwork.Build(bay, new(0, 0, 6.5f), new(Width - 0.22f, 3.3f), new(2.2f, 2.4f));
        var striker = Switches.Pedestal(bay, new(3, 0, 0.7f), 180);
        striker.m_onActivate.Listen(() => wall.fakeBreakParts[8].OnShot(wall.Object.Position + new Vector3(0, 1.2f, -0.15f), Vector3.UnitZ));
        striker.m_onDeactivate.Listen(wall.Unbreak);
        Try(striker, () => wall.broken);

        ReadOnlySpan<Vector3> places = [new(-2.8f, 0, 3), new(-2.1f, 0, 3.1f), new(-2.5f, 0.45f, 3), new(2.4f, 0, 3.6f)];
        for (var i = 0; i < places.Length; i++)
            Cardboard.Build(bay, places[i], $"Yard{i}", new(0.6f, 0.45f, 0.45f), yaw: i * 9);
    }
}
