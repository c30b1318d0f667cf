using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

/// <summary>A large thing that moves takes light like the room around it: here more, there less, and never all at once.</summary>
public sealed class MovingLightTests
{
    private static readonly Material grey = new() { Colour = Colour.Grey, HasReflections = false };

    [Fact]
    public void A_platform_is_brightest_below_the_lamp()
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        Show(Shapes.Box(4, 0.1f, 2), grey);
        scene.Draw(40);
        float below = scene.At(new Vector3(-1.5f, 0.05f, 0)).G, far = scene.At(new Vector3(1.5f, 0.05f, 0)).G;
        Assert.True(below > far * 1.5f, $"{below} below the lamp, {far} far from it");
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Setting_out_and_coming_to_rest_change_light_little_by_little(bool isFixed)
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        var platform = Show(Shapes.Box(4, 0.1f, 2), grey, isFixed: isFixed);
        scene.Settle();
        var last = scene.At(0, 0).G;
        for (var frame = 0; frame < 200; frame++)
        {
            if (frame < 50)
                platform.Object.Position += new Vector3(0, 0, 0.01f);
            scene.Draw(1);
            scene.World.Background.Finish();
            var now = scene.At(0, 0).G;
            Assert.True(MathF.Abs(now - last) < 0.04f, $"From {last} to {now} in frame {frame}");
            last = now;
        }
    }

    private static void LookDown(DrawnScene scene)
    {
        scene.Surroundings.Ambient = new Colour(0.1f, 0.1f, 0.1f);
        scene.Eye.Object.SetPose(new Vector3(0, 3, -2), Angles.FromEuler(56, 0, 0));
        // What it hides and shows again while it moves.
        Show(Shapes.Box(8, 0.1f, 8), grey, new Vector3(0, -1, 0), isFixed: true);
        var lamp = new SceneObject("Lamp") { Position = new Vector3(-1.5f, 1, 0) }.Add<Light>();
        (lamp.Range, lamp.Intensity, lamp.IsFixed) = (6, 1.5f, true);
    }
}
