using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

/// <summary>Each point of a wall has looked into a few directions only, and shares what it saw with its neighbours. At the rim they are fewer.</summary>
public sealed class BakedRimTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_rim_of_a_wall_is_as_even_as_its_middle(bool hasLamp)
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = hasLamp ? Colour.Black : Colour.Grey;
        var pale = new Material { Colour = Colour.White, HasReflections = false, HasHighlights = false, Smoothness = 0 };
        Show(Shapes.Box(8, 4, 0.2f).With(2), pale, new Vector3(0, 0, 1.1f), isFixed: true);
        Show(Shapes.Box(8, 0.2f, 4), pale, new Vector3(0, 2.1f, -1), isFixed: true);
        Show(Shapes.Box(8, 0.2f, 4), pale, new Vector3(0, -2.1f, -1), isFixed: true);
        // It only shines on the floor, which throws its light back.
        if (hasLamp)
            new SceneObject("Lamp") { Position = new Vector3(0, 0, -1), LocalAngles = new(90, 0, 0) }.Add<Light>(light => (light.Kind, light.SpotAngle, light.Range, light.Intensity, light.IsFixed) = (LightKind.Spot, 60, 9, 9, true));
        scene.Eye.Object.Position = new Vector3(0, 1.9f, -0.6f);
        scene.Settle();
        // How much lighter or darker each place is than those beside it.
        var row = Enumerable.Range(-8, 17).Select(i => scene.At(new Vector3(i * 0.05f, 1.97f, 1)).G).ToArray();
        var uneven = Enumerable.Range(2, row.Length - 4).Max(i => MathF.Abs(row[i] - (row[i - 2] + row[i + 2]) / 2));
        Assert.True(row.Min() > 0.05f && uneven < 0.015f, $"It differs by {uneven}: {string.Join(' ', row)}");
    }
}
