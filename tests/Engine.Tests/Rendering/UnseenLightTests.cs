using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

/// <summary>A lamp that pulses is not followed while nobody sees what it lights, and nobody must be able to tell.</summary>
public sealed class UnseenLightTests
{
    [Theory, InlineData("turns round"), InlineData("looks behind a wall")]
    public void Whoever_comes_to_see_a_pulsing_lamp_sees_its_present_light(string how)
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = Colour.Black;
        var pale = new Material { Colour = new Colour(0.9f, 0.9f, 0.9f), HasReflections = false };
        Show(Shapes.Box(6, 0.2f, 6), pale, new Vector3(0, -1, 1), isFixed: true);
        Show(Shapes.Box(6, 4, 0.2f), pale, new Vector3(0, 1, 4), isFixed: true);
        var lamp = new SceneObject("Lamp") { Position = new Vector3(0, 1, 1) }.Add<Light>(light => (light.Range, light.IsFixed) = (8, true));
        var wall = Show(Shapes.Box(8, 8, 0.2f), Plain(Colour.Black), new Vector3(0, 0, -2.4f));
        wall.CastsShadows = false;
        scene.Settle();
        for (var time = 0; time < 2; time++)
        {
            Hide(true);
            for (var frame = 0; frame < 240; frame++)
            {
                lamp.Intensity = 2 + MathF.Sin(frame * 0.2f);
                scene.Draw(1);
            }
            // Too short a pause to be followed, but long enough for the walls to throw all of it back if it were.
            lamp.Intensity = time == 0 ? 0.4f : 4;
            scene.Draw(20);
            Hide(false);
            scene.Draw(1);
            byte[] first = [.. scene.Pixels];
            scene.Settle();
            // Its edges become smoother.
            var apart = first.Zip(scene.Pixels, (a, b) => Math.Abs(a - b)).Average();
            Assert.True(apart < 1, $"The first picture is {apart:0.00} apart from what it comes to");
            Assert.True(scene.At(0, 0).G > 0.05f, "Nothing is to be seen");
        }

        void Hide(bool isHidden)
        {
            wall.Object.SetActive(isHidden && how == "looks behind a wall");
            scene.Eye.Object.SetPose(scene.Eye.Object.Position, Angles.FromEuler(0, isHidden && how == "turns round" ? 180 : 0, 0));
        }
    }
}
