namespace Velorn.Bench;

/// <summary>
/// The memory that frames ask for while the player walks, in every room. What only begins, a spoken line or a
/// checkpoint, may ask for some; what goes on may not.
/// </summary>
internal static class WalkingFigures
{
    private const int Stretch = 15;

    /// <summary>Machines that come to rest ask for some every other second, and for longer while other programs are busy.</summary>
    private const int MostStretches = 80;

    public static void Take(GameScene scene, (string Room, Vector3 Place, float Heading)[] rooms)
    {
        using var drawn = new DrawnWorld();
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        drawn.World.Scenes.Load(scene);
        drawn.WhileSmall(() =>
        {
            // What begins when the player first comes somewhere is over by the time that counts.
            drawn.Rest(60);
            foreach (var (_, place, _) in rooms)
            {
                Controls.Instance!.Object.Position = place;
                for (var i = 0; i < 60; i++)
                    LookNowAndThen(drawn);
            }
            Walk(drawn, scene, rooms);
        });
    }

    /// <summary>A frame that is only drawn once in a while, which is faster.</summary>
    private static void LookNowAndThen(DrawnWorld drawn)
    {
        if (drawn.World.Time.Frame % 4 == 0)
            drawn.Advance();
        else
            drawn.World.Advance(1 / 60f);
    }

    private static void Walk(DrawnWorld drawn, GameScene scene, (string Room, Vector3 Place, float Heading)[] rooms)
    {
        Action drawnFrame = drawn.Advance, lookAround = () => LookNowAndThen(drawn);
        drawn.World.Input.Feed.Press(Key.W);
        var worst = (Bytes: -1.0, Room: "");
        foreach (var (room, place, _) in rooms)
        {
            // What comes into sight for the first time begins too: look all around first.
            for (var i = 0; i < 2; i++)
                Walk(place, lookAround);
            // Something may begin in one stretch or the other, so the best one tells what goes on. Only the worst room counts.
            var least = double.MaxValue;
            for (var i = 0; i < MostStretches && least > Math.Max(worst.Bytes, 0); i++)
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                Walk(place, drawnFrame);
                var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Stretch;
                least = Math.Min(least, bytes);
            }
            if (least > worst.Bytes)
                worst = (least, room);
        }
        drawn.World.Input.Feed.Release(Key.W);
        Figures.Print($"walking in {scene}, allocation in the worst room ({worst.Room})", worst.Bytes, "bytes a frame", "0");

        // For a quarter of a second, in circles so small that he stays in the room.
        void Walk(Vector3 place, Action advance)
        {
            Controls.Instance!.Object.Position = place;
            for (var i = 0; i < Stretch; i++)
            {
                drawn.World.Input.Feed.MoveMouse(new Vector2(200, 0));
                advance();
            }
        }
    }
}
