/*
 * Builds 5,000 objects, of which 1,000 move in every frame and 100 wait, and measures world frames
 * in which little else happens.
 */
namespace Velorn.Bench;

/// <summary>What a steady level costs before it does anything of its own.</summary>
internal static class SceneFigures
{
    private sealed class Spinner : Component
    {
        protected override void OnFrame() => Object.LocalPosition += new Vector3(0, Time.Delta, 0);
    }

    private sealed class Waiter : Component
    {
        protected override void OnStart()
        {
            // Due so far ahead that they stay pending, so the frames carry the cost of waiting
            // calls, not of ringing.
            CallLater(nameof(Ring), 100_000);
            CallLater(nameof(Ring), 100_001);
            StartRoutine(Watch());
        }

        private void Ring() { }

        private static IEnumerator<Wait> Watch()
        {
            // Wakes about every 30th frame.
            while (true)
                yield return Wait.Seconds(0.5f);
        }
    }

    public static void Take()
    {
        using var world = new World();
        world.Build(() =>
        {
            for (var i = 0; i < 5000; i++)
            {
                var made = new SceneObject($"Object {i}");
                // Multiples of 5 spin, while 1, 51, 101 and so on wait, so no object does both.
                if (i % 5 == 0)
                    made.Add<Spinner>();
                if (i % 50 == 1)
                    made.Add<Waiter>();
            }
        });
        void Frame() => world.Advance(1 / 60f);
        Figures.Print("steady scene, frame", Figures.Milliseconds(Frame), "ms", "well under 1 ms");
        Figures.Print("steady scene, allocation", Figures.Bytes(Frame), "bytes a frame", "0");
    }
}
