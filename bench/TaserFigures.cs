/*
 * Puts the player before five targets with the right button held, swings the view to and fro, and
 * measures frames of aiming alone, then of shooting. Aim and Shoot share one frame count, which
 * only Aim raises, so Shoot has to end with Aim and carries on where aiming stopped.
 */
using Velorn.Templates;

namespace Velorn.Bench;

/// <summary>What it costs to swing the taser across a row of targets, and to shoot at them.</summary>
internal static class TaserFigures
{
    public static void Take()
    {
        using var world = GameWorld.Open(new Range(), frames: 120);

        var feed = world.Input.Feed;
        var player = Controls.Instance!;
        player.ActivateWeapon();
        feed.Press(MouseButton.Right);
        var frame = 0;
        void Aim()
        {
            // 60 frames one way and 60 back cancel out, so the view does not drift off the row.
            feed.MoveMouse(new Vector2(frame++ % 120 < 60 ? 6 : -6, 0));
            world.Advance(1 / 60f);
        }
        void Shoot()
        {
            // A round takes 40 frames: ammunition is refilled at 0, the button goes down at 1 and
            // up at 3. Without the refill the shots would run out.
            if (frame % 40 == 0)
                player.gunController!.SetAmmos(6, 6);
            if (frame % 40 == 1)
                feed.Press(MouseButton.Left);
            if (frame % 40 == 3)
                feed.Release(MouseButton.Left);
            Aim();
        }
        Figures.Print("aiming frame", Figures.Milliseconds(Aim, warmUp: 300), "ms", "under 0.2 ms");
        Figures.Print("aiming frame, allocation", MedianBytes(Aim), "bytes", "0");
        // Every mark has been made once after a minute.
        for (var i = 0; i < 4000; i++)
            Shoot();
        // The button goes down in only one frame of 40, so the median shows the frames between
        // shots. The next figure takes the mean instead, times 40 for one whole round.
        Figures.Print("shooting frame, allocation", MedianBytes(Shoot), "bytes", "0");
        // Each sound is a new voice.
        Figures.Print("shot and what it unfolds, allocation", Figures.Bytes(Shoot, 1200) * 40, "bytes", "under 3000");
    }

    private static double MedianBytes(Action run)
    {
        var bytes = new double[600];
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] = Figures.Bytes(run, 1, warmUp: 0);
        return Figures.Middle(bytes);
    }

    private sealed class Range : Scene
    {
        public override void Build(World world)
        {
            var range = new SceneObject(world, "Range");
            range.Block("Floor", new(-5, -1, -5), new(5, 0, 5), Palette.Floor);
            for (var x = -2; x <= 2; x++)
                Switches.Target(range, new Vector3(x, 1.7f, 4), 180);
            new SceneObject(world, "Utils").Add<Utils>();
            var player = PlayerTemplate.Build(world, new Vector3(0, 1.05f, 0));
            TaserHand.AddTo(player.view.Head.FindChild("Gun")!.Get<GunController>()!);
        }
    }
}
