using Velorn.Bench;

// Each figure is one line. `dotnet run -c Release --project bench physics` takes only those whose group matches.
(string Group, Action Take)[] groups =
[
    ("memory", MemoryFigures.Take),
    ("start", StartFigures.Take),
    ("scene", SceneFigures.Take),
    ("drawing", DrawingFigures.Take),
    ("level", LevelFigures.Take),
    ("rooms", LevelFigures.TakeRooms),
    ("chapter", ChapterFigures.Take),
    ("fixed", FixedFigures.Take),
    ("editor", EditorFigures.Take),
    ("events", EventFigures.Take),
    ("interface", InterfaceFigures.Take),
    ("menu", InterfaceFigures.TakeMenu),
    ("hud", HudFigures.Take),
    ("input", InputFigures.Take),
    ("save", SaveFigures.Take),
    ("physics", PhysicsFigures.Take),
    ("animation", AnimationFigures.Take),
    ("player", PlayerFigures.Take),
    ("devices", DeviceFigures.Take),
    ("breaking", BreakingFigures.Take),
    ("beams", BeamFigures.Take),
    ("taser", TaserFigures.Take),
    ("reach", ReachFigures.Take),
    ("sound", SoundFigures.Take),
];

using var light = new TemporaryFolder();
DrawnWorld.KeptLight = new KeptLight(light.Path);
foreach (var (group, take) in groups)
{
    if (args.Length > 0 && !args.Contains(group))
        continue;
    // Nobody's saved game is read or touched.
    using var data = new TemporaryFolder();
    Environment.SetEnvironmentVariable("VELORN_DATA", data.Path);
    take();
}
