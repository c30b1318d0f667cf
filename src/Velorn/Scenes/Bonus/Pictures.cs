namespace Velorn.Scenes.Bonus;

/// <summary>The four pictures. The downloads are the same pictures in full size.</summary>
internal static class Pictures
{
    private const float Wide = 3.5f, High = Wide * 9 / 16, Middle = 2.05f;

    /// <param name="at">The foot of the wall below it.</param>
    /// <param name="yaw">It looks along its z axis.</param>
    public static void Build(SceneObject room, int number, Vector3 at, float yaw)
    {
        const float Edge = 0.09f;
        var picture = room.Group($"Picture {number}", at, yaw);
        picture.Detail("Back", Shapes.BevelledBox(Wide + Edge, High + Edge, 0.05f, 0.01f), Palette.Casing, new(0, Middle, 0.025f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            picture.Detail("Frame", Shapes.BevelledBox(Edge, High + 2 * Edge, 0.09f, 0.012f), Palette.Brass, new(side * (Wide + Edge) / 2, Middle, 0.045f));
            picture.Detail("Frame", Shapes.BevelledBox(Wide, Edge, 0.09f, 0.012f), Palette.Brass, new(0, Middle + side * (High + Edge) / 2, 0.045f));
        }
        picture.Fine("Canvas", Shapes.Panel(Wide, High), [Canvas(number)], new(0, Middle, 0.053f), new(0, 180, 0));

        // A lamp of its own, on a thin arm.
        var lamp = picture.Group("Lamp", new(0, Middle + High / 2 + 0.34f, 0.42f));
        lamp.Detail("Shade", Shapes.BevelledBox(1.5f, 0.07f, 0.09f, 0.02f), Palette.Brass);
        lamp.Fine("Glow", Shapes.Box(1.44f, 0.012f, 0.05f), [Palette.SoftAmber], new(0, -0.036f, 0));
        lamp.Fine("Arm", Forms.Tube(0.012f, new(0, 0, 0), new(0, 0.06f, -0.2f), new(0, -0.16f, -0.4f)), [Palette.Brass]);
        picture.Beam(new(0, Middle + High / 2 + 0.7f, 1.1f), new(0, Middle - 0.3f, 0), Palette.AmberLight, 1.5f, 4.5f, 110, 0.6f);

        Signs.RoomName(picture, new(-Wide / 2 - 0.64f, 1.72f, 0), 0, $"Gallery_Picture{number}");
        if (Addresses.Has("Rewards"))
            Switches.Button(picture, new(-Wide / 2 - 0.64f, 1.2f, 0)).WithWordsAbove().Each(_ => Rewards.SavePicture(number));
    }

    /// <summary>Unlit, to keep its colours.</summary>
    private static Material Canvas(int number)
    {
        var path = Assets.PathOf($"Rewards/Velorn_Tide_{number}.jpg");
        var photo = File.Exists(path) ? Texture.Load(path, TextureWrap.Clamp, 0.5f) : null;
        return new Material("Canvas") { Shading = Shading.Unlit, Colour = new(0.86f, 0.84f, 0.8f), Texture = photo, TextureScale = new(1 / Wide, 1 / High) };
    }
}
