namespace Velorn.Scenes.Bonus;

/// <summary>The gramophone, which offers the soundtrack, and two chairs that tell stories.</summary>
internal static class Listening
{
    private static readonly Mesh horn = Forms.Turned("Horn", 40, new(0.4f, 0.62f), new(0.28f, 0.54f), new(0.17f, 0.4f), new(0.09f, 0.2f), new(0.05f, 0),
        new(0.045f, 0), new(0.085f, 0.2f), new(0.165f, 0.4f), new(0.275f, 0.54f), new(0.4f, 0.62f));

    public static readonly Material Wool = new("Wool") { Colour = Palette.Hex("2C4660"), Texture = Palette.Cloth.Texture, NormalMap = Palette.Cloth.NormalMap, TextureScale = Palette.Cloth.TextureScale, Smoothness = 0.08f };

    private static readonly Mesh record = Forms.Disc(0.25f, 0.035f, 48);

    public static void Gramophone(SceneObject room, Vector3 at, float yaw)
    {
        const float High = 0.82f;
        var stand = room.Group("Gramophone", at, yaw);
        stand.Block("Cabinet", new(-0.5f, 0.06f, -0.32f), new(0.5f, High, 0.32f), Natural.DarkWood, 0.02f);
        stand.Detail("Foot", Shapes.Box(0.9f, 0.06f, 0.56f), Palette.Casing, new(0, 0.03f, 0));
        stand.Detail("Case", Shapes.BevelledBox(0.66f, 0.16f, 0.56f, 0.02f), Natural.Wood, new(-0.08f, High + 0.08f, 0));
        var disc = stand.Moving("Record", record, Palette.Dark, new(-0.08f, High + 0.195f, 0));
        disc.Moving("Label", Forms.Disc(0.08f, 0.034f, 32), Palette.Blanket, new(0, 0.002f, 0));
        // Off its middle, so that one sees it turn.
        disc.Moving("Mark", Shapes.Box(0.02f, 0.004f, 0.06f), Palette.Bone, new(0, 0.003f, 0.045f));
        disc.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Turn", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (1.8f, new Vector3(0, 360, 0)))));
        stand.Fine("Arm", Forms.Tube(0.016f, new(0.36f, High + 0.1f, -0.16f), new(0.36f, High + 0.32f, -0.16f), new(0.1f, High + 0.24f, -0.02f)), [Palette.Brass]);
        stand.Detail("Horn", horn, Palette.Brass, new(0.34f, High + 0.36f, -0.16f), new(38, 24, 0));
        if (Addresses.Has("Rewards"))
            Switches.Button(stand, new(0, 0.36f, 0.32f)).WithWordsAbove().Each(_ => Rewards.DownloadMusic());
        Signs.RoomName(stand, new(0, 0.73f, 0.32f), 0, "Gallery_Music").LocalScale = new(0.6f);
    }

    /// <summary>It faces north, with a button at its right hand.</summary>
    public static void Chair(SceneObject room, int number, Vector3 at, float yaw)
    {
        var chair = room.Group($"Listening chair {number}", at, yaw);
        chair.Block("Base", new(-0.46f, 0.12f, -0.4f), new(0.46f, 0.34f, 0.42f), Natural.DarkWood, 0.03f);
        chair.Block("Seat", new(-0.36f, 0.34f, -0.3f), new(0.36f, 0.5f, 0.44f), Wool, 0.05f);
        chair.Detail("Back", Shapes.BevelledBox(0.84f, 1.15f, 0.16f, 0.06f), Wool, new(0, 0.86f, -0.4f), new(-9, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            chair.Detail("Leg", Shapes.Cylinder(0.03f, 0.14f, 12), Palette.Brass, new(side * 0.38f, 0.06f, 0.34f));
            chair.Detail("Leg", Shapes.Cylinder(0.03f, 0.14f, 12), Palette.Brass, new(side * 0.38f, 0.06f, -0.32f));
            chair.Detail("Rest", Shapes.BevelledBox(0.13f, 0.32f, 0.8f, 0.05f), Wool, new(side * 0.42f, 0.52f, 0.02f));
            // The voice comes from the chair's wings.
            chair.Detail("Wing", Shapes.BevelledBox(0.09f, 0.44f, 0.34f, 0.04f), Wool, new(side * 0.4f, 1.2f, -0.32f), new(-9, side * 8, 0));
            chair.Detail("Speaker", Forms.Ring(0.07f, 0.1f, 0.03f, 28), Palette.Brass, new(side * 0.35f, 1.2f, -0.28f), new(0, 0, 90));
            chair.Fine("Glow", Forms.Ring(0.055f, 0.066f, 0.03f, 28), [Palette.Cyan], new(side * 0.345f, 1.2f, -0.28f), new(0, 0, 90));
        }
        chair.Barrier("Back hold", new(-0.5f, 0, -0.55f), new(0.5f, 1.4f, -0.3f));
        Switches.Pedestal(chair, new(0.95f, 0, 0.1f), 180).Each(_ => Rewards.Hear(number));
    }
}
