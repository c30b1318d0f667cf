namespace Velorn.Scenes.Level4;

/// <summary>
/// A cube that was left on the platform and the player needs later: it rises, vanishes as lost cubes do, and comes back in
/// the carriage.
/// </summary>
internal sealed class Straggler
{
    private const float RiseTime = 0.9f, ReturnTime = 0.5f, Shown = 0.7f;

    private static readonly Vector3 gone = new(0.01f);

    private readonly SceneObject figure;
    private readonly Vector3 goal;

    /// <param name="goal">Where it arrives, in the carriage's axes.</param>
    public Straggler(SceneObject carriage, Vector3 goal)
    {
        this.goal = goal;
        figure = carriage.Group("Straggler");
        Cubes.Look(figure);
        figure.Shine(default, Palette.CyanLight, 2, 5, 0.4f).IsFixed = false;
        figure.Add<AudioSource>(source =>
            (source.Clip, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Devices/Teleport.ogg"), true, true, 40));
        figure.SetActive(false);
    }

    public void FlyFrom(SceneObject cube)
    {
        figure.SetPose(cube.Position, cube.Rotation);
        figure.LocalScale = Vector3.One;
        figure.SetActive(true);
        // In view of the player.
        figure.TweenPosition(figure.LocalPosition + new Vector3(0, 1.3f, 0), RiseTime).Eased(Ease.InOut).InGameTime();
        figure.TweenScale(gone, RiseTime).Eased(Ease.InOut).InGameTime().Then(Enter);

        void Enter()
        {
            figure.LocalPosition = goal;
            figure.TweenScale(Vector3.One, ReturnTime).InGameTime().Then(() => figure.TweenScale(Vector3.One, Shown).InGameTime().Then(() => figure.SetActive(false)));
        }
    }
}
