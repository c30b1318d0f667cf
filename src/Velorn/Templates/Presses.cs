namespace Velorn.Templates;

/// <summary>A press that stamps the floor. Its underside is red as a warning.</summary>
public static class Presses
{
    /// <summary>So tall that nobody jumps onto it, even when it is down.</summary>
    private const float Tall = 1.75f;

    /// <summary>
    /// Whoever has come out from under its middle sees nothing of it any more. So far under its edge, the block pushes him aside.
    /// </summary>
    private const float Spared = 0.18f;

    /// <summary>Seen from inside by whoever is crushed: without it he would look through the block into the room.</summary>
    private static readonly Material inside = new("Inside a press") { Shading = Shading.Unlit, Colour = Palette.Dark.Colour, IsTwoSided = true };

    private static readonly AudioClip blow = AudioClip.Load("Sounds/Devices/Press.ogg");

    /// <summary>
    /// Stamps that place on the floor repeatedly from the given height: fast down, slowly up, with a pause at the top.
    /// </summary>
    /// <param name="size">Its width (x) and length (z).</param>
    /// <param name="later">A delay in seconds, for staggering several presses.</param>
    /// <param name="block">Its block's own height.</param>
    public static MovingPlatformController Build(SceneObject parent, Vector3 at, Vector2 size, float height, float later = 0,
        float down = 8, float up = 2, float rest = 1, float block = Tall)
    {
        var place = parent.Group("Smasher", at);
        place.Tag = "Smasher";
        var path = place.Group("Path");
        var top = Node("0", height, up, rest);
        var bottom = Node("1", 0, down, 0.3f);
        (top.nextWaypoint, bottom.nextWaypoint) = (bottom.Object, top.Object);
        var start = Node("Start", height, 1, rest + later);
        start.nextWaypoint = bottom.Object;

        var press = new SceneObject("Smasher block", place) { LocalPosition = new Vector3(0, height, 0), Tag = "MovingPlatform" };
        AddLook(press, size, height, block);
        // A red light on floor and walls as a warning. It stays above: one that rode along would change all around it in every frame.
        place.Shine(new Vector3(0, height - 0.3f, 0), Palette.VermilionLight, 2, 3.2f, 0.5f);
        var body = press.Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, block / 2, 0), new Vector3(size.X, block, size.Y)));
        // The zone reaches ahead of the block, so that the camera does not get into it.
        var deadly = size / 2 - new Vector2(PlayerTemplate.Radius + Spared);
        press.Trigger("KillZone", "Untagged", new(-deadly.X, -0.35f, -deadly.Y), new(deadly.X, 0.1f, deadly.Y)).SetActive(false);
        for (var i = 0; i < 2; i++)
            press.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 30));
        return press.Add<MovingPlatformController>(made =>
        {
            (made.isSmasher, made.activated, made.movingSpeed) = (true, true, 1);
            (made.platformCollider, made.currentWaypoint, made.hitSound) = (body, start.Object, blow);
        });

        Waypoint Node(string name, float y, float speed, float wait) => path.Group(name, new Vector3(0, y, 0))
            .Add<Waypoint>(node => (node.speedMultiplier, node.waitHere) = (speed, wait));
    }

    private static void AddLook(SceneObject press, Vector2 size, float height, float block)
    {
        press.Moving("Block", Shapes.BevelledBox(size.X, block - 0.08f, size.Y, 0.04f).With(lightDetail: 0.5f), Palette.Plates, new Vector3(0, block / 2 + 0.04f, 0));
        press.Moving("Inside", Shapes.Box(size.X - 0.1f, block - 0.06f, size.Y - 0.1f), inside, new Vector3(0, block / 2, 0));
        press.Moving("Sole", Shapes.BevelledBox(size.X - 0.06f, 0.1f, size.Y - 0.06f, 0.02f).With(lightDetail: 0.5f), Palette.Steel, new Vector3(0, 0.05f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            press.Moving("Edge", Shapes.Box(size.X + 0.01f, 0.05f, 0.02f), Palette.Vermilion, new Vector3(0, 0.14f, side * (size.Y / 2 + 0.002f)));
            press.Moving("Edge", Shapes.Box(0.02f, 0.05f, size.Y + 0.01f), Palette.Vermilion, new Vector3(side * (size.X / 2 + 0.002f), 0.14f, 0));
        }
        // Long enough to reach the ceiling in the lowest position.
        press.Moving("Rod", Shapes.Cylinder(0.2f, height + 1, 20), Palette.Steel, new Vector3(0, block + (height + 1) / 2, 0));
        press.Moving("Collar", Shapes.Cylinder(0.34f, 0.16f, 24), Palette.Brass, new Vector3(0, block + 0.08f, 0));
    }
}
