namespace Velorn.Scenes.Level4;

/// <summary>A stained window, which is a receiver for light. Once lit, it projects its colours on the floor.</summary>
internal sealed class StainedWindow
{
    private const float Sill = 0.55f, Height = 2.3f;

    /// <param name="at">The middle of the wall that it is in, on the floor. It looks north.</param>
    /// <param name="lamp">Whose light wakes it.</param>
    public StainedWindow(SceneObject room, Vector3 at, float width, LightLaserController lamp)
    {
        var window = room.Group("Stained window", at);
        var middle = new Vector3(0, Sill + Height / 2, 0);
        window.Block("Below", new(-width / 2, 0, -0.3f), new(width / 2, Sill, 0), Memory.Panelling, 0.01f);
        // With sharp edges, and up into the niche's head: a bevel would be a thin dark line below it. Behind the glass, over which its
        // underside would be another one.
        window.Block("Above", new(-width / 2, Sill + Height - 0.01f, -0.3f), new(width / 2, 3.14f, -0.025f), Memory.Panelling, 0);
        var facing = new Vector3(0, 180, 0);
        window.Moving("Dark glass", Pane(width), asleep, middle + new Vector3(0, 0, -0.02f), facing);
        window.Block("Behind", new(-width / 2, Sill, -0.3f), new(width / 2, Sill + Height, -0.1f), Palette.Dark, 0);
        window.Detail("Sill", Shapes.BevelledBox(width, 0.08f, 0.16f, 0.02f), Palette.Brass, new(0, Sill, 0));
        var lit = window.Group("Awake");
        lit.Fine("Bright glass", Pane(width), [awake], middle + new Vector3(0, 0, -0.01f), facing);
        lit.Shine(middle + new Vector3(0, 0, 0.9f), Palette.Hex("FFC27A"), 2.4f, 7, 0.8f).IsFixed = false;
        // Upside down, like light that falls through a window.
        lit.Fine("Colours on the floor", Pane(width), [thrown], new(0, 0.012f, 2.6f), new(90, 180, 0)).LocalScale = new(1.1f, 1.9f, 1);
        lit.SetActive(false);

        var place = window.Group("Receiver", middle);
        Receiver = LightBeams.MakeReceiver(place, width, [], Height);
        (Receiver.m_ignoreMaterialsSystem, Receiver.ignoreColorPlane) = (true, true);
        Receiver.m_onActivate.Add(lit, nameof(SceneObject.SetActive), true);
        room.LeftBehind().Add(lit, nameof(SceneObject.SetActive), true).Add(Receiver, nameof(InterrupteurController.SetAcivatedToTrue));

        // It glows up while the light rests on it, so that one sees why to hold still.
        var waking = window.Group("Waking");
        waking.Fine("Waking glass", Pane(width), [stirring], middle + new Vector3(0, 0, -0.015f), facing);
        // On the floor before its niche, where one sees it from the entrance, and not on the glass.
        waking.Shine(new Vector3(0, 0.7f, 3.1f), LightBeams.Gleam, 1.6f, 3, 0.3f).IsFixed = false;
        window.Add<Stirring>(made => (made.lamp, made.window, made.glass, made.awake) = (lamp, Receiver, waking, lit));
    }

    public InterrupteurController Receiver { get; }

    /// <summary>A pane with the whole picture.</summary>
    private static Mesh Pane(float width) => new MeshBuilder()
        .Rectangle(new(-width / 2, Height / 2, 0), new(width, 0, 0), new(0, -Height, 0)).Build("Stained pane", isMeasured: false);

    private static readonly Texture picture = Surfaces.Make("Child with wings", (u, v) => new SurfacePoint(ChildWithWings.At((u - 0.5f) * 3, (0.5f - v) * 2.3f), 0, 1), 512).Colour;

    private static readonly Material asleep = new("Sleeping window") { Colour = Palette.Hex("5A5668"), Texture = picture, TextureScale = new(1 / 3f, 1 / Height), Smoothness = 0.8f };

    private static readonly Material awake = new("Waking window")
    {
        Colour = Colour.Black, Emission = Colour.White * 1.15f, EmissionMap = picture, TextureScale = new(1 / 3f, 1 / Height),
        // The lamp before it must not shine on it: its colours would be lost in a grey haze.
        Smoothness = 0, HasReflections = false, HasHighlights = false,
    };

    private static readonly Material stirring = new("Stirring window") { Shading = Shading.Glow, Colour = Colour.Black, Texture = picture, TextureScale = new(1 / 3f, 1 / Height) };

    /// <summary>Until it is awake it dreams of the light, in that light's colour, and then shows how far it has woken.</summary>
    private sealed class Stirring : Component
    {
        /// <summary>The faintest and the brightest of its dream, and the seconds from one breath to the next.</summary>
        private const float Faint = 0.12f, Bright = 0.6f, Breath = 4;

        public LightLaserController lamp = null!;
        public InterrupteurController window = null!;
        public SceneObject glass = null!, awake = null!;

        protected override void OnFrame()
        {
            var share = lamp.Waking(window);
            glass.SetActive(!awake.Active);
            var dream = float.Lerp(Faint, Bright, 0.5f - 0.5f * MathF.Cos(Time.Now * MathF.Tau / Breath));
            stirring.Colour = Colour.Lerp(LightBeams.Gleam * dream, Colour.White * 1.2f, share);
        }
    }

    private static readonly Material thrown = new("Colours on the floor") { Shading = Shading.Glow, Colour = Colour.White * 0.5f, Texture = picture, TextureScale = new(1 / 3f, 1 / Height) };
}
