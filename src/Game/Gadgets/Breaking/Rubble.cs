namespace Velorn.Game.Gadgets;

/// <summary>Shared behaviour of debris: bricks and shards.</summary>
internal static class Rubble
{
    private const float SoundPause = 0.5f, VanishTime = 0.4f;

    /// <summary>While fixed, a piece is as cheap as a wall.</summary>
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

    /// <summary>Plays an impact sound, but not too often.</summary>
    public static void Bounce(AudioSource? source, AudioClip[] clips, ref float lastTouch, float now)
    {
        var isNew = now - lastTouch > SoundPause;
        lastTouch = now;
        if (isNew)
            PlayOne(source, clips);
    }

    /// <summary>Plays a random sound with a slightly random pitch.</summary>
    public static void PlayOne(AudioSource? source, AudioClip[] clips)
    {
        if (source is not { IsPlaying: false } || Controls.PickRandom(clips) is not { } clip)
            return;
        source.Pitch = 0.85f + 0.31f * Random.Shared.NextSingle();
        source.PlayOnce(clip);
    }

    /// <summary>Lets a piece shrink and disappear.</summary>
    public static void Vanish(SceneObject piece, RigidBody? body, Action then)
    {
        if (body != null)
            body.Enabled = false;
        foreach (var shape in piece.GetAll<Collider>())
            shape.Enabled = false;
        piece.TweenScale(new Vector3(0.02f), VanishTime).InGameTime().Then(then);
    }
}
