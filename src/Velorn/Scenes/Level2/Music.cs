namespace Velorn.Scenes.Level2;

/// <summary>The chapter has two tunes: that of the machines, and that of whoever flies over them.</summary>
internal static class Music
{
    private const float Change = 3;

    public static void Fly() => Play("Flying");

    public static void Work() => Play("Workshop");

    private static void Play(string name) =>
        MusicManager.Instance.SetCurrentLevelNormalMusic(AudioClip.Load($"Music/{name}.ogg"), Change, restartClip: true);
}
