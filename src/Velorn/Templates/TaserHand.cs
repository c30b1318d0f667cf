/*
 * Assembles a taser around a GunController, either the player's, with sounds, light and animation,
 * or a still one for preview. Both go through AddModel, which hangs the meshes on an object named
 * Hold below the controller's mesh and hands the controller the materials and the renderer of the
 * lights. The clips in TaserMoves move that same Hold, so its name and its place under the mesh
 * matter to both classes. The materials are static, so both tasers are given the same instances,
 * and Glove draws with some of them too.
 */
namespace Velorn.Templates;

/// <summary>Puts a taser together: model, hand, screen, sounds, and the effects of shots.</summary>
public static class TaserHand
{
    /// <summary>
    /// Must stay above the materials made by Light, which read it: static fields are set from top
    /// to bottom, and further down it would still be null for them.
    /// </summary>
    private static readonly Texture black = new(1, 1, [0, 0, 0, 255]);
    private static readonly Material casing = Surfaces.Paint.Dress(new Material("Taser casing") { Smoothness = 0.55f }, 1);
    private static readonly Material props1 = Light("Taser lights"), props2 = Light("Taser lights, target");
    private static readonly Material seams = Light("Glove seams");
    private static readonly Material glove = Surfaces.Concrete.Dress(new Material("Glove") { Colour = Palette.Hex("48585E"), Smoothness = 0.32f }, 0.12f);
    private static readonly Material sleeve = Surfaces.Concrete.Dress(new Material("Sleeve") { Colour = Palette.Hex("B9B0A0"), Smoothness = 0.12f }, 0.2f);

    private static readonly Material coat = Surfaces.Concrete.Dress(new Material("Coat sleeve") { Colour = Palette.Hex("3F4A38"), Smoothness = 0.06f }, 0.2f);

    private static readonly AudioClip[] shots = [Sound("Shot1"), Sound("Shot2"), Sound("Shot3")];

    /// <summary>The player's taser.</summary>
    public static void AddTo(GunController taser)
    {
        // The controller needs its mesh and origin set before this call.
        var mesh = taser.mesh!;
        var hold = AddModel(taser, mesh);
        TaserMoves.Lower(hold);
        mesh.Add<TaserSway>();
        // It sits on the parent of Hold because the clips look for a child of that name.
        taser.animator = mesh.Add<Animator>(moves => moves.States = TaserMoves.States);
        // The line starts at the muzzle, whatever the hand does.
        taser.origin!.SetParent(hold, keepWorldPose: false);
        // In the coordinates of the model, so the origin follows each movement of Hold.
        taser.origin.LocalPosition = TaserModel.Muzzle;
        taser.origin.Layer = 0;
        // A weak light, so that the hand is visible in the dark.
        var glimmer = new SceneObject("Glimmer", taser.Object) { LocalPosition = new Vector3(-0.35f, 0.3f, -0.1f) };
        // The mask has only the bit of the taser layer set, so the light depends on AddModel
        // having put the parts there.
        glimmer.Add<Light>(light => (light.Colour, light.Intensity, light.Range, light.Shadows, light.Mask) =
            (Palette.SkyLight, 0.5f, 2, LightShadows.None, 1 << GameLayers.Taser));
        taser.shootSounds = shots;
        taser.emptySound = Sound("Empty");
        (taser.showTaserSound, taser.hideTaserSound) = (Sound("Raise"), Sound("Lower"));
        (taser.showScreenSound, taser.hideScreenSound) = (Sound("Target"), Sound("NoTarget"));
        // Left at its default volume, unlike the sources below, which quiet sets to 0.6.
        taser.m_shootAudioSource2 = taser.Object.Add<AudioSource>();
        taser.m_showTaserAudioSource = taser.Object.Add<AudioSource>(quiet);
        taser.m_hideTaserAudioSource = taser.Object.Add<AudioSource>(quiet);
        // One source serves both sounds of the screen; Add runs once and both fields get its
        // result.
        taser.m_showScreenAudioSource = taser.m_hideScreenAudioSource = taser.Object.Add<AudioSource>(quiet);
        TaserShots.AddTo(taser, hold);
    }

    /// <summary>The taser on the page for its colours.</summary>
    public static void BuildPreview(SceneObject made)
    {
        var mesh = new SceneObject("Mesh", made);
        var muzzle = new SceneObject("Origin", mesh) { LocalPosition = TaserModel.Muzzle, Layer = GameLayers.Taser };
        var line = muzzle.Add<LineRenderer>(beam => beam.FadesIn = true);
        made.Add<GunController>(taser =>
        {
            (taser.isPreviewTaser, taser.mesh, taser.origin, taser.laser) = (true, mesh, muzzle, line);
            AddModel(taser, mesh);
            TaserShots.AddPreview(taser);
        });
    }

    /// <summary>The hand alone, with what it holds in its middle, and so much of its arm that it reaches out of the picture.</summary>
    internal static void Glove(SceneObject parent, Vector3 at, float scale)
    {
        // The materials follow the parts of the mesh: fingers and palm, forearm, cuff.
        parent.Moving("Hand", TaserModel.Hand, [glove, sleeve, glove], at).LocalScale = new(scale);
        parent.Fine("Sleeve", TaserModel.Sleeve, [coat, glove], at).LocalScale = new(scale);
    }

    private static readonly Action<AudioSource> quiet = source => source.Volume = 0.6f;

    private static SceneObject AddModel(GunController taser, SceneObject mesh)
    {
        var hold = new SceneObject("Hold", mesh);
        // Its own casing replaces Palette.Casing, the first of the body materials, so recolouring
        // the taser leaves other things with that material alone. Brass and steel are taken over
        // as they are.
        Show("Body", TaserModel.Body, [casing, .. TaserModel.BodyMaterials[1..]]);
        // The lights start with props1; props2 is only handed over below.
        taser.taserMeshRenderer = Show("Lights", TaserModel.Lights, props1);
        Show("Hand", TaserModel.Hand, glove, sleeve, glove);
        Show("Seams", TaserModel.Seams, seams);
        (taser.casing, taser.props1, taser.props2, taser.handsMat) = (casing, props1, props2, seams);
        TaserScreen.AddTo(taser, hold);
        // Comes after the screen is added, so that its parts change layer too, even inactive ones.
        // What is put under Hold later, such as the origin, keeps its own layer.
        foreach (var part in hold.GetAllInChildren<Component>(includeInactive: true))
            part.Object.Layer = GameLayers.Taser;
        return hold;

        MeshRenderer Show(string name, Mesh shape, params Material[] materials) => new SceneObject(name, hold).Add<MeshRenderer>(shown =>
            (shown.Mesh, shown.Materials, shown.CastsShadows) = (shape, materials, false));
    }

    /// <summary>Only its own glow shows: lit by lamps as well, every colour would look white.</summary>
    private static Material Light(string name) => new(name) { Texture = black, Metal = 1, Smoothness = 0, HasHighlights = false, HasReflections = false };

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Taser/{name}.ogg");
}
