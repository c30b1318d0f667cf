namespace Velorn.Scenes.Level4;

/// <summary>A cube that was left on the platform and the player needs later: it flies after the train into the carriage.</summary>
internal sealed class Straggler
{
    private const float RiseTime = 0.9f, FlightTime = 1.2f;

    private readonly SceneObject figure;
    private readonly Vector3 goal;

    /// <param name="goal">Where it arrives, in the carriage's axes.</param>
    public Straggler(SceneObject carriage, Vector3 goal)
    {
        this.goal = goal;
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
        figure.TweenScale(new Vector3(0.55f), RiseTime).InGameTime();
        // It first rises in view of the player.
        figure.TweenPosition(figure.LocalPosition + new Vector3(0, 1.3f, 0), RiseTime).Eased(Ease.InOut).InGameTime().Then(Enter);

        void Enter() => figure.TweenPosition(goal, FlightTime).Eased(Ease.InOut).InGameTime().Then(() => figure.SetActive(false));
    }
}
