/*
 * Sets two interface pages into a world with a camera, a lamp and a wall: a keypad on a housing
 * and a sign on the wall. Build places everything, using Page for the pages and Add for the plain
 * boxes behind them.
 */
namespace Velorn.Gallery;

/// <summary>Pages that stand in the world: a keypad's screen, and a label painted on the wall.</summary>
public sealed class ScreenScene : Scene
{
    public override void Build(World world)
    {
        new SceneObject(world, "Eye") { Position = new Vector3(0, 1.5f, -1.6f) }.Add<Camera>();
        Add(world, "Wall", new Vector3(0, 1.5f, 0.1f), new Vector3(4, 3, 0.1f), new Colour(0.62f, 0.58f, 0.5f));
        Add(world, "Housing", new Vector3(-0.45f, 1.5f, 0), new Vector3(0.64f, 0.84f, 0.08f), new Colour(0.1f, 0.18f, 0.2f));
        new SceneObject(world, "Lamp") { Position = new Vector3(1, 2.6f, -1.2f) }.Add<Light>(light => light.Range = 8);

        // The housing is 0.08 deep about z = 0, so its front is at -0.04; the page floats 0.005
        // before it and is not swallowed.
        var screen = Page(world, "Keypad", new Vector3(-0.45f, 1.5f, -0.045f), 560, 760);
        screen.Background = Theme.Ink;
        screen.Object.AddLabel("Label", "[67DDE2]4 7[-] _ _", new Vector2(500, 130), new Vector2(0, 290)).FontSize = 110;
        for (var i = 0; i < 12; i++)
        {
            var text = "123456789C0R"[i].ToString();
            // Three keys to a row, from the top left. For i = 4, the "5", column 1 and row 1 give
            // x = 0 and y = 130 - 136 = -6.
            var key = screen.Object.AddButton(text, text, new Vector2(156, 120), new Vector2(i % 3 * 172 - 172, 130 - i / 3 * 136));
            key.Object.Caption().FontSize = 64;
        }

        // The wall's front is at 0.1 - 0.05 = 0.05, so this page too lies 0.005 before its
        // surface.
        var sign = Page(world, "Sign", new Vector3(0.55f, 1.6f, 0.045f), 900, 400);
        var title = sign.Object.AddTitle("Title", "Room 3", new Vector2(860, 200), new Vector2(0, 80));
        title.FontSize = 170;
        title.Colour = Theme.Deep;
        sign.Object.AddLabel("Text", "Mind the lasers", new Vector2(860, 100), new Vector2(0, -80), TextAlignment.Left).Colour = Theme.Deep;
    }

    /// <summary>
    /// Sizes are in page units, and the scale makes a thousand of them one world unit: 560 by 760
    /// becomes 0.56 by 0.76.
    /// </summary>
    private static WorldPage Page(World world, string name, Vector3 position, float width, float height) =>
        new SceneObject(world, name) { Position = position, LocalScale = new Vector3(0.001f) }
            .Add<WorldPage>(page => (page.Width, page.Height) = (width, height));

    private static void Add(World world, string name, Vector3 position, Vector3 size, Colour colour) =>
        new SceneObject(world, name) { Position = position }.Add<MeshRenderer>(renderer =>
            (renderer.Mesh, renderer.Material) = (Shapes.Box(size), new Material(name) { Colour = colour }));
}
