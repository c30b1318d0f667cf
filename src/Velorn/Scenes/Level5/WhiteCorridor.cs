namespace Velorn.Scenes.Level5;

/// <summary>The chapter's white entrance, which gradually turns into the stage's wooden floor.</summary>
internal static class WhiteCorridor
{
    public const float Length = 20;
    private const float Width = 3.2f, Height = 3.2f;

    public static void Build(SceneObject level, Vector3 at)
    {
        var look = new RoomLook { Walls = Natural.White, Floor = Natural.White, Ceiling = Natural.White, Lining = Lining.None, Open = [Side.North] };
        var room = Room.Build(level, "White corridor", at, new(Width, Height, Length), look);
        room.Start(new(0, 0, 1.6f));
        BuildDoor(room);
        BuildBoards(room);
        for (var z = 2.5f; z < Length; z += 5)
            room.Shine(new(0, Height - 0.4f, z), Colour.White, 1.3f - z * 0.045f, 7, 0.8f);
        room.Shine(new(0, 1.4f, Length - 1.5f), Palette.AmberLight, 0.9f, 6, 0.8f);
        // On white, words are dark. Who comes back into it reads them so once more.
        var white = room.Trigger("White", "Trigger", new(-Width / 2, 0, 0), new(Width / 2, 2, Length - 3)).Add<TriggerScript>(made => made.keepActivated = true);
        white.onEnter.Listen(() => InGameUIManager.Instance.whitePlace = white.Object);
        white.onExit.Listen(() => InGameUIManager.Instance.whitePlace = null);
        room.Floor(FootStepController.FloorType.SNOW, new(-Width / 2, -0.2f, 0), new(Width / 2, 2, 9));
    }

    /// <summary>The door behind the player. It has no knob: it does not open from this side.</summary>
    private static void BuildDoor(SceneObject room)
    {
        // On all this white, a shadow at its foot would look like dirt.
        room.Fine("Frame", Shapes.BevelledBox(1.9f, 2.55f, 0.06f, 0.02f), [Natural.White], new(0, 1.275f, 0.03f));
        room.Fine("Leaf", Shapes.BevelledBox(1.6f, 2.35f, 0.06f, 0.02f), [Natural.White], new(0, 1.18f, 0.07f));
    }

    /// <summary>They lie close together, and the joints are those of their texture: narrow gaps would be dashed lines from afar.</summary>
    private static void BuildBoards(SceneObject room)
    {
        const float Board = 0.2f, Piece = 1.25f, High = 0.007f, Shade = 0.4f;
        const int Lanes = (int)(Width / Board);
        var boards = new MeshBuilder();
        for (var lane = 0; lane < Lanes; lane++)
        {
            for (var z = 3f + TileNoise.Hash(lane, 1) * Piece; z < Length - 0.1f; z += Piece)
            {
                var share = Smoothing.SmoothStep(3, Length - 4, z);
                var row = (int)(z * 10);
                if (TileNoise.Hash(lane, row, 2) > share)
                    continue;
                // Up to the stage, where no white may show between two floors.
                var end = z + Piece > Length - 0.1f ? Length : z + Piece;
                // Each is cut from another of the texture's four boards.
                var from = new Vector2((int)(TileNoise.Hash(lane, row, 3) * 4) * Shade, z);
                boards.Rectangle(new(lane * Board - Width / 2, High, end), new(Board, 0, 0), new(0, 0, z - end), from);
            }
        }
        // They slope down into the stage's floor: upright, their ends would be a dotted line there.
        boards.Rectangle(new(-Width / 2, -0.004f, Length + 0.03f), new(Width, 0, 0), new(0, High + 0.004f, -0.03f));
        room.Detail("Boards", boards.Build("Boards"), Natural.Planks);
        // Towards the end, the boards also cover the walls.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            const float Wide = 0.24f;
            var wall = new MeshBuilder();
            for (var i = 0; i < 26; i++)
            {
                var z = Length - (i + 0.5f) * Wide;
                var high = Height * MathF.Pow(1 - i / 26f, 1.6f) * (0.7f + 0.3f * TileNoise.Hash(i, side + 3));
                wall.Box(new(0, high / 2, z), new(0.03f, high, Wide));
                // The last one runs out into the opening's side, for the same reason.
                if (i == 0)
                    wall.Rectangle(side > 0 ? new(0.012f, high, Length + 0.06f) : new(0.015f, high, Length), new(-0.027f, 0, -side * 0.06f), new(0, -high, 0));
            }
            room.Detail("Wall boards", wall.Build("Wall boards"), Natural.Wood, new(side * (Width / 2 - 0.01f), 0, 0));
        }
    }
}
