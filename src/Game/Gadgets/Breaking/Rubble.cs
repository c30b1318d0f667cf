namespace Velorn.Game.Gadgets;

/// <summary>What the pieces of all broken things have in common, stones and shards alike.</summary>
internal static class Rubble
{
    private const float SoundPause = 0.5f, VanishTime = 0.4f;

    /// <summary>Held in place, a piece costs no more than a wall does.</summary>
    public static void SetLoose(SceneObject piece, RigidBody body, MovingPlatformProxy? rider, bool isLoose)
    {
        (body.IsKinematic, body.UsesGravity, body.Enabled) = (!isLoose, isLoose, isLoose);
        if (isLoose)
            piece.Layer = GameLayers.Debris;
        if (rider == null)
            return;
        rider.dynamicProxy = isLoose;
        if (!isLoose)
            rider.SetNewMovingPlatform(null, false);
    }

    /// <summary>Sounds when it bounces, but does not rattle.</summary>
    public static void Bounce(AudioSource? source, AudioClip[] clips, ref float lastTouch, float now)
    {
        var isNew = now - lastTouch > SoundPause;
        lastTouch = now;
        if (isNew && Controls.Instance?.IsInZeroGravity() != true)
            PlayOne(source, clips);
    }

    /// <summary>Any of the sounds, a little higher or lower each time.</summary>
    public static void PlayOne(AudioSource? source, AudioClip[] clips)
    {
        if (source is not { IsPlaying: false } || Controls.PickRandom(clips) is not { } clip)
            return;
        source.Pitch = 0.85f + 0.31f * Random.Shared.NextSingle();
        source.PlayOnce(clip);
    }

    /// <summary>Lets a piece that lay there long enough shrink away.</summary>
    public static void Vanish(SceneObject piece, RigidBody? body, Action then)
    {
        if (body != null)
            body.Enabled = false;
        foreach (var shape in piece.GetAll<Collider>())
            shape.Enabled = false;
        piece.TweenScale(new Vector3(0.02f), VanishTime).InGameTime().Then(then);
    }
}
