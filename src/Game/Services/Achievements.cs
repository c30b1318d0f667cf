namespace Velorn.Game.Services;

/// <summary>
/// What can be achieved, in the order in which it is shown. Each has a title and a description among the texts, under
/// "Achievement_" and its name.
/// </summary>
public static class Achievements
{
    public const string AllColours = "fullColors", AllRecordings = "masterExplorer";

    private const int Colours = 14, Recordings = 15;

    public static readonly string[] All =
    [
        "taser", "chapter1Complete", "jetpack", "chapter2Complete", "chapter3Complete",
        "blowtorch", "useBlowTorch", "mirrorMaster", "freeLog", "freeCrows", "accessGenerator", "restartGenerator", "openGreatDoor",
        "whiteDoor", "chapter4Complete", "grassHopper", "chapter5Complete", "loopEnding", "treeEnding", "BothEndings", "noAssist", "rate",
        "firstColorPack", "colorTrio", "collector", AllColours, AllRecordings, "artist", "gift",
        "firstDeath", "fifthDeath", "tenthDeath", "fifteenthDeath", "laserSurgery", "seeTheLight", "sawMassacre", "horseRider",
        "lostInSpace", "pankake", "toTheDeath",
        "chapter1Perfect", "chapter2Perfect", "chapter3Perfect", "chapter4Perfect", "chapter5Perfect", "perfectWorld",
        "unlockHalloween", "halloween", "unlockXmas", "xmas", "xmasWin", "redBells", "greenBells",
    ];

    public static readonly string[] PerfectChapters = ["chapter1Perfect", "chapter2Perfect", "chapter3Perfect", "chapter4Perfect", "chapter5Perfect"];

    private static readonly HashSet<string> known = [.. All];

    /// <summary>The others only leave a key in the save.</summary>
    public static bool IsKnown(string id) => known.Contains(id);

    public static int StepsOf(string id) => id switch
    {
        AllColours => Colours,
        AllRecordings => Recordings,
        _ => 1,
    };
}
