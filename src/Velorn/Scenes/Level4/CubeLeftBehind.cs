namespace Velorn.Scenes.Level4;

/// <summary>
/// The cube on the platform while the train is away: it keeps its plate down, as one sees, until the train is back and has the
/// cube among its luggage again.
/// </summary>
internal sealed class CubeLeftBehind
{
    private const float GoneAfter = 0.45f;

    private static readonly Vector3 gone = new(0.01f);

    private readonly SceneObject figure;
    private readonly BlocSwitchScript plate;

    public CubeLeftBehind(SceneObject room, BlocSwitchScript plate)
    {
        this.plate = plate;
        figure = room.Group("Left behind");
        Cubes.Look(figure);
        figure.Add<BoxCollider>(box => box.Size = new Vector3(Cubes.Edge));
        figure.SetActive(false);
    }

    /// <param name="cube">Where the real one lay.</param>
    public void Stay(SceneObject cube)
    {
        figure.SetPose(cube.Position, cube.Rotation);
        figure.LocalScale = Vector3.One;
        figure.SetActive(true);
        plate.ForceActivateWithoutEvents(null);
    }

    /// <summary>It vanishes as lost cubes do.</summary>
    public void Leave()
    {
        figure.TweenScale(gone, GoneAfter).Eased(Ease.InOut).InGameTime().Then(() => figure.SetActive(false));
        plate.ForceDeactivateWihtoutEvents();
    }
}
