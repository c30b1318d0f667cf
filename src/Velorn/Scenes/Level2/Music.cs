namespace Velorn.Scenes.Level2;

/// <summary>The chapter's two pieces of music: one for walking and one for flying.</summary>
internal static class Music
{
    private const float Change = 3;

    public static void Fly() => Play("Flying");

    public static void Work() => Play("Workshop");

    private static void Play(string name) =>
        MusicManager.Instance.SetCurrentLevelNormalMusic(AudioClip.Load($"Music/{name}.ogg"), Change, restartClip: true);
}
