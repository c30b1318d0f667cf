namespace Velorn.Scenes;

/// <summary>The game's name on black, while the save is read. The save store itself leads on to the menu.</summary>
public sealed class BootScene : Scene
{
    public override void Build(World world)
    {
        new SceneObject(world, "Utils").Add<Utils>();
        new SceneObject(world, "Boot gate").Add<OBBManager>();
        new SceneObject(world, "Camera").Add<Camera>(camera => camera.Clear = CameraClear.Colour);
        var page = new SceneObject(world, "Page");
        GameTitle.MakePage(page);
        GameTitle.Build(page);
        BuildDamagedSaveWindow(world, new SceneObject(world, "Save").Add<VelornSave>());
    }

    /// <summary>Shown when the save could not be read; the menu comes after it.</summary>
    private static void BuildDamagedSaveWindow(World world, VelornSave store)
    {
        var page = new SceneObject(world, "Damaged save", active: false);
        GameTitle.MakePage(page);
        var card = page.AddCard("Card", new Vector2(760, 480), new Vector2(0, -120)).Object;
        card.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        store.corruptedDataWindow = page;
        store.corruptedDataLabel = card.AddLabel("Text", "", new Vector2(680, 260), new Vector2(0, 70));
        store.createNewSaveButton = card.AddLocalisedButton("OK", new Vector2(0, -150));
        store.createNewSaveButton.Clicked.Add(store, nameof(VelornSave.CreateNewSaveOnCorruptionClicked));
    }
}
