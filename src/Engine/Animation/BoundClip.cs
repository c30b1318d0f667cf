namespace Velorn.Engine.Animation;

/// <summary>Applies a clip's pose at a time.</summary>
internal interface IClipPose
{
    /// <summary>Searches again for targets that were missing or destroyed.</summary>
    void Bind();

    void Apply(float time);
}

/// <summary>A clip's tracks, bound to their targets below one object.</summary>
internal sealed class BoundClip(AnimationClip clip, SceneObject root) : IClipPose
{
    private readonly object?[] holders = new object?[clip.Tracks.Count];

    public void Bind()
    {
        for (var i = 0; i < holders.Length; i++)
        {
            if (!IsThere(holders[i]))
                holders[i] = clip.Tracks[i].Target.Find(root);
        }
    }

    public void Apply(float time)
    {
        for (var i = 0; i < holders.Length; i++)
        {
            if (IsThere(holders[i]))
                clip.Tracks[i].Target.Write(holders[i]!, clip.Tracks[i].At(time));
        }
    }

    public static bool IsThere(object? holder) =>
        holder is SceneObject { IsGone: false } or Component { IsGone: false };
}
