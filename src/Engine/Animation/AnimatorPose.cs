/*
 * Gathers the targets of all states' clips into one list, so that whichever state plays writes
 * every bound target and leaves nothing over from the last. The arrays run parallel to that list,
 * and the poses handed out per clip share them and the blend clock. On a change of state the
 * animator calls Blend, then playing the clip calls Bind; each frame Advance comes before Apply.
 */
namespace Velorn.Engine.Animation;

/// <summary>
/// All values that an animator's states change, with their initial values. A state that does not animate a value
/// resets it, and changes of state can blend from the previous pose.
/// </summary>
internal sealed class AnimatorPose
{
    private readonly SceneObject root;
    private readonly TrackTarget[] targets;
    private readonly object?[] holders;
    private readonly Vector4[] built;
    private readonly Vector4[] before;
    private float blendLength;
    private float blended;

    public AnimatorPose(SceneObject root, AnimatorStates states)
    {
        this.root = root;
        // Targets compare by value, so two states that move the same path share one slot.
        targets = states.States.Where(state => state.Clip != null)
            .SelectMany(state => state.Clip!.Tracks).Select(track => track.Target).Distinct().ToArray();
        holders = new object?[targets.Length];
        built = new Vector4[targets.Length];
        before = new Vector4[targets.Length];
        Bind();
    }

    public bool IsBlending => blended < blendLength;

    public IClipPose For(AnimationClip clip) => new ClipPose(this, clip);

    public void Blend(float seconds)
    {
        blendLength = seconds;
        blended = 0f;
        // Reads what the object shows now, so a blend cut short by another goes on from the mixed
        // pose.
        for (var i = 0; seconds > 0f && i < targets.Length; i++)
        {
            if (BoundClip.IsThere(holders[i]))
                before[i] = targets[i].Read(holders[i]!);
        }
    }

    public void Advance(float seconds) => blended += seconds;

    private void Bind()
    {
        for (var i = 0; i < targets.Length; i++)
        {
            if (BoundClip.IsThere(holders[i]) || targets[i].Find(root) is not { } found)
                continue;
            holders[i] = found;
            // Read only when a holder is newly found, before Apply can write to it; later it would
            // hold an animated value.
            built[i] = targets[i].Read(found);
        }
    }

    private sealed class ClipPose(AnimatorPose pose, AnimationClip clip) : IClipPose
    {
        /// <summary>The clip's track for each target, or null.</summary>
        private readonly AnimationTrack?[] tracks =
            pose.targets.Select(target => clip.Tracks.LastOrDefault(track => track.Target == target)).ToArray();

        public void Bind() => pose.Bind();

        public void Apply(float time)
        {
            // 0.05 s into a blend of 0.2 s gives 0.25, a quarter of the way from the old pose.
            var fraction = pose.IsBlending ? pose.blended / pose.blendLength : 1f;
            for (var i = 0; i < tracks.Length; i++)
            {
                if (!BoundClip.IsThere(pose.holders[i]))
                    continue;
                var value = tracks[i]?.At(time) ?? pose.built[i];
                if (fraction < 1f)
                    value = pose.targets[i].Blend(pose.before[i], value, fraction);
                pose.targets[i].Write(pose.holders[i]!, value);
            }
        }
    }
}
