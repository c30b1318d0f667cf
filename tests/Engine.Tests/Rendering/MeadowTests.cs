/*
 * Plants a small field of grass over red ground, reads its colour at two points, then treads down
 * one side and reads again. It runs with and without a sun.
 */
using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

public sealed class MeadowTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Grass_has_the_colour_of_its_ground_and_lies_down_where_somebody_walks(bool hasSun)
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = Colour.Grey;
        scene.Eye.Object.SetPose(new Vector3(0, 0.5f, -3), Quaternion.Identity);
        if (hasSun)
            new SceneObject("Sun") { LocalAngles = new(40, 0, 0) }.Add<Light>(sun => (sun.Kind, sun.IsFixed, sun.IsSharp) = (LightKind.Directional, true, true));
        var build = new MeshBuilder();
        // Twenty rows of twenty blades. The row comes from a whole-number division: blade 25 is
        // number 5 in row 1, at x -0.5 and z -0.45.
        for (var i = 0; i < 400; i++)
            Blades.Add(build, new Vector3(i % 20 / 10f - 1, 0, i / 20 / 20f - 0.5f), Vector3.UnitY, bend: new(0, 0.01f), height: 0.5f, width: 0.2f, i % 16);
        var ground = new Texture(4, 4, [.. Enumerable.Repeat<byte[]>([255, 0, 0, 255], 16).SelectMany(pixel => pixel)]);
        Show(build.Build("Grass", isMeasured: false), new Material { Shading = Shading.Meadow, Texture = ground }, default);
        scene.Draw(4);
        Assert.True(IsRed(-0.6f) && IsRed(0.6f));
        // The spot is at x 0.6 with a reach of 0.8, given as 1 / 0.64. The other point is 1.2 away
        // and stays upright.
        scene.Surroundings.Trodden[0] = new Vector4(0.6f, 0, 1 / (0.8f * 0.8f), 1);
        scene.Draw(2);
        Assert.Equal((true, false), (IsRed(-0.6f), IsRed(0.6f)));

        // Looks at 0.27, about half the height of a blade, where red is seen only while the grass
        // stands.
        bool IsRed(float x) => scene.At(new Vector3(x, 0.27f, 0)) is var seen && seen.R > 0.3f && seen.R > seen.G * 2;
    }
}
