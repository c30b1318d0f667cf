namespace Velorn.Game.Gadgets;

/// <summary>Builds the repair's page: the generator at the left, the jetpack at the right, later replaced by the sliders.</summary>
public static class RepairPage
{
    private static readonly Vector2 card = new(1500, 880);
    private static readonly Vector3 slot = new(-370, 0, 0), pack = new(380, 0, 0), screw = new(500, 0, 0);

    /// <summary>How far from the middle pieces can be carried.</summary>
    internal static readonly Vector3 Reach = new(card.X / 2 - 60, card.Y / 2 - 90, 0);

    /// <summary>Hidden until it is activated.</summary>
    public static ActivateGeneratorMinigame Build(SceneObject parent)
    {
        RepairDrawings.Load();
        var game = ConsolePage.Build<ActivateGeneratorMinigame>(parent, "Repair page", card, out var panel);
        // Below the HUD, so that subtitles stay readable.
        game.Object.FindChild("Camera")!.Get<InterfaceCamera>()!.Order = 25;
        game.deviceSource = game.Object.Add<AudioSource>(source => source.Group = SoundGroup.Signals);
        game.generator = AddPicture(panel, "Generator", "RepairGenerator", new Vector2(600, 600), slot);
        game.jetpack = AddPicture(panel, "Jetpack", "RepairJetpack", new Vector2(500, 625), pack);
        // The battery compartment is above the picture's middle.
        game.jetpack.FindChild("Picture")!.LocalPosition = new Vector3(0, -31, 0);
        game.generator.AddSprite("BatterySlot", "RepairSlot", new Vector2(190, 280), Colour.White);

        var size = new Vector2(160, 244);
        game.jetpackBattery = AddPiece<BatteryObject>(game, panel, "Battery2", "RepairBattery", size, pack);
        game.jetpackBattery.Get<Sprite>()!.Highlight = 1;
        game.jetpackCover = AddPiece<JetpackCover>(game, panel, "Cover", "RepairCover", new Vector2(330, 390), pack);
        game.jetpackCoverScrew = AddPiece<JetpackScrew>(game, panel, "JetPackScrewHolder", "RepairScrew", new Vector2(92, 92), screw);
        // It can be turned along the arrow that goes round it.
        game.jetpackCoverScrew.Get<HitArea>()!.Margin = 60;
        game.deadBattery = AddPiece<BatteryObject>(game, panel, "Battery", "RepairDeadBattery", size, slot);
        game.jetpackBattery.isJetpackBattery = true;
        game.jetpackBattery.batterySlot = game.deadBattery.batterySlot = game.generator;

        game.arrows =
        [
            AddArrow(panel, "ChevronDown", slot + new Vector3(0, -220, 0), new Vector2(0, -46)),
            AddTurn(panel),
            // Beside the cover, whose grey would swallow it.
            AddArrow(panel, "ChevronLeft", pack + new Vector3(-290, 0, 0), new Vector2(-70, 0)),
            AddArrow(panel, "ChevronLeft", new Vector3(40, 0, 0), new Vector2(-80, 0)),
            AddArrow(panel, "ChevronUp", screw + new Vector3(0, 110, 0), new Vector2(0, 46)),
        ];
        game.generatorRestartInterface = RestartPage.Build(panel, game);
        game.objectiveLabel = panel.AddLabel("Objective", "", new Vector2(card.X - 400, 60), new Vector2(0, card.Y / 2 - 62));
        game.m_spamButton = panel.AddSprite("Again", "", new Vector2(80, 80), Colour.White, new Vector2(screw.X, -110));
        game.m_spamButton.Object.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Press", loops: true).Scale("", (0, Vector3.One), (0.12f, new Vector3(0.8f)), (0.35f, Vector3.One)));
        var leave = panel.AddButton("Leave", @"/Cross\", new Vector2(96, 96), new Vector2(card.X / 2 - 80, card.Y / 2 - 80));
        leave.Clicked.Add(game, nameof(ActivateGeneratorMinigame.OnLeaveButton));
        // Excluded from navigation by keys, which move the pieces; another key leaves the page.
        leave.Object.Get<KeyNavigation>()!.Enabled = false;

        var cursor = new SceneObject("Cursor", panel, active: false);
        var ring = cursor.AddSprite("Ring", "Ring", new Vector2(64, 64), Theme.Bone);
        var key = cursor.AddSprite("Key", "", new Vector2(64, 64), Colour.White, new Vector2(70, 60));
        game.m_cursor = cursor.Add<CursorController>(made => (made.game, made.m_textureComponent, made.m_AButton) = (game, ring, key));
        return game;
    }

    private static SceneObject AddPicture(SceneObject panel, string name, string drawing, Vector2 size, Vector3 at)
    {
        var group = new SceneObject(name, panel, active: false) { LocalPosition = at };
        group.Add<Panel>();
        group.AddSprite("Picture", drawing, size, Colour.White);
        return group;
    }

    private static T AddPiece<T>(ActivateGeneratorMinigame game, SceneObject panel, string name, string drawing, Vector2 size, Vector3 at)
        where T : RepairPiece, new()
    {
        var piece = new SceneObject(name, panel, active: false) { LocalPosition = at };
        piece.Add<Sprite>(sprite => (sprite.Name, sprite.Size) = (drawing, size));
        piece.Add<HitArea>(area => area.Margin = 16);
        return piece.Add<T>(made => (made.game, made.initialPos) = (game, at));
    }

    private static SceneObject AddArrow(SceneObject panel, string drawing, Vector3 at, Vector2 way) =>
        AddHint(panel, "Arrow", drawing, new(90, 90), at, clip => clip.Move("", (0, at), (0.9f, at + new Vector3(way, 0))));

    private static SceneObject AddTurn(SceneObject panel) =>
        AddHint(panel, "Turn", "RepairTurn", new(190, 190), screw, clip => clip.Turn("", (0, new Vector3(0, 0, -30)), (0.9f, new Vector3(0, 0, 70))));

    /// <summary>Shows a movement again and again. It is gone for a moment only: nobody should see a task without it.</summary>
    private static SceneObject AddHint(SceneObject panel, string name, string drawing, Vector2 size, Vector3 at, Func<AnimationClip, AnimationClip> move)
    {
        var hint = new SceneObject(name, panel, active: false) { LocalPosition = at };
        hint.Add<Sprite>(sprite => (sprite.Name, sprite.Size, sprite.Colour) = (drawing, size, Theme.Amber));
        hint.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(move(new AnimationClip("Show", 1.4f, loops: true))
            .Set<Sprite>("", nameof(Sprite.Alpha), (0, 0), (0.2f, 1), (1.2f, 1), (1.4f, 0)));
        return hint;
    }
}
