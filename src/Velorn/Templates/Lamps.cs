namespace Velorn.Templates;

/// <summary>Lamps with their lights. Warm ones mark the way, cool ones only brighten the room.</summary>
public static partial class Lamps
{
    /// <summary>A long cool light let into a ceiling, along the x axis.</summary>
    public static SceneObject Strip(SceneObject parent, Vector3 at, float length, float yaw = 0, float intensity = 0.7f, float range = 6)
    {
        var lamp = parent.Group("Strip lamp", at, yaw);
        lamp.Detail("Frame", Shapes.BevelledBox(length + 0.12f, 0.08f, 0.24f, 0.02f), Palette.Casing);
        lamp.Detail("Tube", Shapes.Box(length, 0.02f, 0.1f), Palette.CoolLamp, new Vector3(0, -0.04f, 0));
        lamp.Fine("Pane", Shapes.Box(length + 0.004f, 0.02f, 0.104f), [Palette.CoolPane], new Vector3(0, -0.042f, 0));
        lamp.Shine(new Vector3(0, -0.15f, 0), Palette.SkyLight, intensity, range, length / 3);
        return lamp;
    }

    /// <summary>A brass wall lamp that shines up and down. Its z axis points away from the wall.</summary>
    public static SceneObject Sconce(SceneObject parent, Vector3 at, float yaw, float intensity = 0.9f, float range = 5)
    {
        var lamp = parent.Group("Sconce", at, yaw);
        lamp.Detail("Plate", Shapes.BevelledBox(0.1f, 0.5f, 0.03f, 0.01f), Palette.Casing, new Vector3(0, 0, 0.015f));
        lamp.Detail("Shell", Shapes.BevelledBox(0.16f, 0.3f, 0.05f, 0.02f), Palette.Brass, new Vector3(0, 0, 0.12f));
        lamp.Detail("Glow", Shapes.Box(0.12f, 0.31f, 0.03f), Palette.Amber, new Vector3(0, 0, 0.075f));
        // Seen from near, or from before it, it is a lamp too.
        lamp.Fine("Pane", Shapes.BevelledBox(0.1f, 0.24f, 0.012f, 0.004f), [Palette.SoftAmber], new Vector3(0, 0, 0.145f));
        lamp.Shine(new Vector3(0, 0, 0.25f), Palette.AmberLight, intensity, range);
        return lamp;
    }

    /// <summary>A small light at the floor's edge.</summary>
    public static SceneObject Marker(SceneObject parent, Vector3 at, Material? glow = null)
    {
        var lamp = parent.Group("Marker", at);
        lamp.Detail("Rim", Shapes.Cylinder(0.11f, 0.03f, 12), Palette.Brass, new Vector3(0, 0.01f, 0));
        lamp.Detail("Glow", Shapes.Cylinder(0.07f, 0.03f, 12), glow ?? Palette.Amber, new Vector3(0, 0.016f, 0));
        return lamp;
    }

    /// <summary>A plate of light on a long rod, for high rooms.</summary>
    public static SceneObject Pendant(SceneObject parent, Vector3 at, float rod, float radius = 0.6f, float intensity = 1.2f, float range = 9)
    {
        var lamp = parent.Group("Pendant", at);
        lamp.Detail("Rod", Shapes.Cylinder(0.015f, rod, 6), Palette.Casing, new Vector3(0, rod / 2, 0));
        lamp.Detail("Shade", Forms.Disc(radius, 0.08f, 28), Palette.Brass, new Vector3(0, 0.04f, 0));
        lamp.Detail("Glow", Forms.Disc(radius * 0.9f, 0.03f, 28), Palette.SoftAmber, new Vector3(0, -0.035f, 0));
        lamp.Shine(new Vector3(0, -0.3f, 0), Palette.AmberLight, intensity, range, radius);
        return lamp.Swaying(0.009f, rod);
    }
}
