/*
 * Fills a bare world with three kinds of motion side by side: clips that play by themselves,
 * animators that switch between states, and plain tweens. One clip and one set of states are built
 * once and shared by the objects, and the same step of a sixtieth of a second is then timed and
 * checked for allocation.
 */
namespace Velorn.Bench;

/// <summary>Doors, signs and pulsing pages that all move at once.</summary>
internal static class AnimationFigures
{
    private const int Each = 200;

    public static void Take()
    {
        using var world = new World();
        // The tracks find their targets by name, so each door and sign below needs a child called
        // "Leaf" and a ScaleTween of its own.
        var clip = new AnimationClip("Swing", loops: true)
            .Move("Leaf", (0, Vector3.Zero), (1, Vector3.One))
            .Turn("Leaf", (0, Vector3.Zero), (1, new Vector3(0, 90, 0)))
            .Set<ScaleTween>("", nameof(Tween.Delay), (0, 0), (1, 1));
        var states = new AnimatorStates().Add("Idle").Add("Swing", clip)
            .Change("Idle", "Swing", 0.2f, When.On("Open")).Change("Swing", "Idle", 0.2f, When.Off("Open"));
        world.Build(() =>
        {
            for (var i = 0; i < Each; i++)
            {
                var played = new SceneObject("Door");
                _ = new SceneObject("Leaf", played);
                played.Add<ScaleTween>();
                played.Add<ClipPlayer>(player => player.Add(clip).PlaysOnEnable = true);
                var stated = new SceneObject("Sign");
                _ = new SceneObject("Leaf", stated);
                stated.Add<ScaleTween>();
                stated.Add<Animator>(animator => animator.States = states).SetSwitch("Open", true);
                // Both measurements together pass 500 frames, about 8 seconds, so a tween this
                // long is still running at the end.
                new SceneObject("Page").TweenScale(Vector3.Zero, 1_000_000);
            }
        });
        void Frame() => world.Advance(1 / 60f);
        Figures.Print($"{Each} clips, {Each} animators, {Each} tweens, frame", Figures.Milliseconds(Frame), "ms", "under 1 ms");
        Figures.Print("animation, allocation", Figures.Bytes(Frame), "bytes a frame", "0");
    }
}
