namespace Velorn.Scenes.Level3;

/// <summary>Cloth that hangs from its yard. The shot that it catches makes it swing, so that one sees where that has gone.</summary>
internal sealed class Sail : Component, IShotTarget
{
    private static readonly AnimationClip inwards = Swing("Inwards", 1), outwards = Swing("Outwards", -1);

    protected override void OnEnable() => (Get<ClipPlayer>() ?? Object.Add<ClipPlayer>()).Add(inwards).Add(outwards);

    public void OnShot(Vector3 point, Vector3 direction)
    {
        Get<ClipPlayer>()!.Play(Vector3.Dot(direction, Object.Forward) < 0 ? inwards.Name : outwards.Name);
        // What it belongs to answers, too.
        Object.Parent!.GetInParents<IShotTarget>()?.OnShot(point, direction);
    }

    private static AnimationClip Swing(string name, int way) => new AnimationClip(name)
        .Turn("", (0, default), (0.2f, new(way * 18, 0, 0)), (0.7f, new(way * -10, 0, 0)), (1.2f, new(way * 5, 0, 0)), (1.7f, new(way * -2, 0, 0)), (2.2f, default));
}
