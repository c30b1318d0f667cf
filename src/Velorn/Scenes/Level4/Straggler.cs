namespace Velorn.Scenes.Level4;

/// <summary>The cube that a leaving train would forget on the platform: it flies after its carriage, through the glass, and is luggage again.</summary>
internal sealed class Straggler
{
    private const float Time = 1.1f;

    private readonly SceneObject figure;
    private readonly Vector3 goal;

    /// <param name="goal">Its place in the carriage, on the floor.</param>
    public Straggler(SceneObject carriage, Vector3 goal)
    {
        this.goal = goal + new Vector3(0, Cubes.Edge / 2, 0);
        figure = carriage.Group("Straggler");
        figure.Moving("Glow", Shapes.BevelledBox(Cubes.Edge, Cubes.Edge, Cubes.Edge, 0.05f), Palette.Cyan);
        figure.Shine(default, Palette.CyanLight, 2, 5, 0.4f).IsFixed = false;
        figure.Add<AudioSource>(source =>
            (source.Clip, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Devices/Teleport.ogg"), true, true, 40));
        figure.SetActive(false);
    }

    public void FlyFrom(SceneObject cube)
    {
        figure.SetPose(cube.Position, cube.Rotation);
        figure.LocalScale = new Vector3(0.9f);
        figure.SetActive(true);
        figure.TweenScale(new Vector3(0.45f), Time).InGameTime();
        figure.TweenPosition(goal, Time).Eased(Ease.InOut).InGameTime().Then(() => figure.SetActive(false));
    }
}
