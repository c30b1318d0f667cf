namespace Velorn.Scenes.Level5;

internal static class Chapter5
{
    public static readonly Level Level = new(GameScene.Level5, LevelKind.Chapter)
    {
        Chapter = 5,
        Start = Loadout.BlowTorch | Loadout.SoulEffects,
        From = { ["Room2"] = Loadout.BlowTorch },
        EndsGame = true,
    };
}
