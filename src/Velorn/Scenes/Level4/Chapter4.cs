namespace Velorn.Scenes.Level4;

internal static class Chapter4
{
    public static readonly Level Level = new(GameScene.Level4, LevelKind.Chapter)
    {
        Chapter = 4,
        Start = Loadout.Taser | Loadout.JetPack,
        From =
        {
            ["Room3b_AfterCutTrap"] = Loadout.Taser | Loadout.JetPack | Loadout.BlowTorch,
            // The generator has taken the jetpack.
            ["Room4"] = Loadout.Taser | Loadout.BlowTorch,
            ["Room5"] = Loadout.BlowTorch | Loadout.SoulEffects,
        },
        LastWords = ["ReachWhiteDoor1", "ReachWhiteDoor2"],
        Reward = "whiteDoor",
        Next = GameScene.Level5,
    };
}
