namespace Velorn.Tests;

/// <summary>What is built anew for each test play is lit like all that stays.</summary>
public sealed class LevelEditorLightTests : EditorTest
{
    private readonly GraphicsContext context = Graphics.Open(() => GraphicsContext.Offscreen(320, 180));

    [Fact]
    public void ADoorIsLitLikeTheWallsBesideItInEveryPlay()
    {
        using var renderer = new SceneRenderer(context);
        var frame = 0;
        robot.Film += () =>
        {
            if (frame++ % 8 == 0)
                renderer.Draw(World);
        };
        Open();
        Vector3[] tiles = [.. from x in Enumerable.Range(-1, 3) from z in Enumerable.Range(0, 3) select new Vector3(4 * x, 0, 4 * z)];
        WriteLevel([.. tiles.Select(at => ("Ground_4x4", at)), .. tiles.Select(at => ("Ground_4x4", at + new Vector3(0, 4, 0)))]);
        robot.Press(Key.F9);
        robot.Pass(0.5f);
        hand.Choose("Structures", "Wall_0.5x4x4");
        hand.Drag(new(-5.5f, 0.14f, 10), new(5.5f, 0.14f, 10));
        hand.Drag(new(-6, 0.14f, 9.5f), new(-6, 0.14f, -1.5f));
        hand.Drag(new(6, 0.14f, 9.5f), new(6, 0.14f, -1.5f));
        hand.Choose("Activables", "Door_0.5x4x4");
        hand.Click(new(0, 0.14f, 10));
        Settle();
        for (var play = 0; play < 3; play++)
        {
            robot.Press(Key.F2);
            Compare($"At the beginning of play {play}");
            Settle();
            Compare($"In play {play}");
            robot.Player.KillCharacter();
            robot.Pass(4);
            Compare($"After a death in play {play}");
            robot.Press(Key.F2);
            Settle();
        }

        void Settle()
        {
            for (var i = 0; i < 2; i++)
            {
                robot.Pass(0.7f);
                World.Background.Finish();
            }
        }

        void Compare(string when)
        {
            robot.Pass(0.3f);
            renderer.Draw(World);
            if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
                context.SavePicture(Path.Combine(folder, when + ".png"));
            var pixels = context.ReadPixels();
            var (door, wall) = (At(1.6f), At(2.4f));
            Assert.True(Vector3.Distance(door, wall) < 16, $"{when} the door's wall is {door}, the one beside it {wall}");

            Vector3 At(float x)
            {
                var seen = robot.Player.view.Camera.WorldToScreen(new(x, 3, 9.75f));
                var i = ((int)((1 - seen.Y / World.Display.Height) * context.Height) * context.Width + (int)(seen.X / World.Display.Width * context.Width)) * 4;
                return new Vector3(pixels[i], pixels[i + 1], pixels[i + 2]);
            }
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        context.Dispose();
    }
}
