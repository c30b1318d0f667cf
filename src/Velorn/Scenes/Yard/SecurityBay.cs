namespace Velorn.Scenes.Yard;

/// <summary>A security camera shoots at whoever comes onto the marked floor. The screen beside it shows what it sees.</summary>
internal sealed class SecurityBay : Bay
{
    private const float ShotSpeed = 9;
    private const int Damage = 20;

    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Vector3 from = new(-3, 0, 2.6f), to = new(3, 2.4f, 6.4f);
        Mark(bay, from, to, Palette.Vermilion);
        var camera = BuildCamera(bay, new(0, 2.7f, Depth - 1.2f));
        var (muzzle, shot) = BuildShot(camera.Object);
        var lamp = Lamps.Switched(Lamps.Sconce(bay, new(-2.6f, 2.4f, Depth - 0.11f), 180, 1.6f, 8), isOn: true);

        var system = bay.Add<SecuritySystemController>(made => made.m_cameras = [camera]);
        system.onAnyCamDetected.Add(lamp, nameof(RealtimeCeilingLight.SetLightToRed));
        system.onAllCamsCleared.Add(lamp, nameof(RealtimeCeilingLight.SetLightToDefault));
        system.onAnyCamDetected.ToPlayer(player =>
        {
            muzzle.LookAt(player.Object.Position);
            var fired = shot.Copy(muzzle);
            fired.SetActive(true);
            fired.Get<CameraLaserProjectile>()!.Init(ShotSpeed, Damage, camera);
        });
        var watched = bay.Trigger("Watched floor", "Trigger", from, to).Add<TriggerScript>(floor => floor.keepActivated = true);
        watched.onEnter.Add(system, nameof(SecuritySystemController.OnCameraSpottedPlayer), camera);
        watched.onExit.Add(system, nameof(SecuritySystemController.OnCameraCleared), camera);
        watched.onExit.Add(system, nameof(SecuritySystemController.OnAllCamerasNowCleared));
    }

    private static LaserCameraController BuildCamera(SceneObject bay, Vector3 at)
    {
        bay.Detail("Bracket", Shapes.BevelledBox(0.08f, 0.08f, Depth - at.Z), Palette.Casing, (at + at with { Z = Depth }) / 2);
        var place = new SceneObject("Security camera", bay) { LocalPosition = at, LocalAngles = new(28, 180, 0) };
        place.Moving("Casing", Shapes.BevelledBox(0.26f, 0.24f, 0.44f, 0.03f), Palette.Casing);
        place.Moving("Lens", Forms.Disc(0.07f, 0.04f, 28), Palette.Vermilion, new(0, 0, 0.23f), new(90, 0, 0));
        var shield = new SceneObject("Shield", place) { LocalPosition = new(0, 0, 0.2f), LocalAngles = new(90, 0, 0) };
        for (var i = 0; i < 3; i++)
            shield.Moving("Blade", Shapes.BevelledBox(0.16f, 0.02f, 0.05f), Palette.Brass, Vector3.Transform(new(0, 0, 0.17f), Angles.FromEuler(0, i * 120, 0)), new(0, i * 120, 0));
        shield.Add<CameraShieldMeshController>().rotationSpeed = 40;

        var picture = new RenderTexture(480, 300);
        var screen = bay.Group("Screen", new(2.5f, 2.2f, Depth - 0.16f), 180);
        screen.Detail("Case", Shapes.BevelledBox(1.7f, 1.1f, 0.08f), Palette.Casing, new(0, 0, 0.04f));
        var shown = new Material("Security picture") { Shading = Shading.Unlit, Texture = picture, TextureScale = new(1 / 1.6f, 1) };
        var pane = screen.Moving("Picture", Shapes.Panel(1.6f, 1), shown, new(0, 0, 0.085f), new(0, 180, 0));
        var eye = new SceneObject("Eye", place) { LocalPosition = new(0, 0, 0.3f) };
        eye.Add<Camera>(made => (made.Target, made.Order, made.FieldOfView, made.FarPlane) = (picture, -10, 70, 20));
        eye.Add<CameraAspect>(made => made.aspect = 1.6f);
        eye.Add<ViewCameraController>(made => made.m_associatedScreen = pane.Get<MeshRenderer>());
        return place.Add<LaserCameraController>();
    }

    private static (SceneObject Muzzle, SceneObject Shot) BuildShot(SceneObject camera)
    {
        var muzzle = new SceneObject("Muzzle", camera) { LocalPosition = new(0, -0.05f, 0.4f) };
        var shot = new SceneObject("Shot", muzzle, active: false);
        var bolt = shot.Moving("Bolt", Shapes.BevelledBox(0.05f, 0.05f, 0.3f, 0.02f), Palette.Vermilion);
        bolt.Add<Light>(light => (light.Colour, light.Intensity, light.Range) = (Palette.VermilionLight, 1.4f, 3));
        var box = shot.Add<BoxCollider>(made => made.Size = new(0.1f));
        var body = shot.Add<RigidBody>(made => made.UsesGravity = false);
        var voice = shot.Add<AudioSource>(made => (made.Is3D, made.MaxDistance) = (true, 20));
        shot.Add<CameraLaserProjectile>(made =>
        {
            (made.m_mesh, made.boxCollider, made.rb, made.m_audioSource) = (bolt, box, body, voice);
            (made.m_missSound, made.m_hitSound) = (Sound("LaserOff"), Sound("GeneratorHit"));
        });
        return (muzzle, shot);
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}
