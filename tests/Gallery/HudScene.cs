using Velorn.Game.FrontEnd;
using Velorn.Game.Foundation;
using Velorn.Game.Hud;
using Velorn.Game.Player;

namespace Velorn.Gallery;

/// <summary>The interface in play, over a room with bright and dark places: one scene for each thing it can show.</summary>
public sealed class HudScene(Action show) : Scene
{
    private static InGameUIManager Hud => InGameUIManager.Instance;

    /// <summary>Each state's name, and what brings it about.</summary>
    public static readonly (string Name, Action Show)[] States =
    [
        ("Hud-Popup", () => ShowPopup("ReloadLastCheckpoint", ButtonController.Type.YES, ButtonController.Type.NO)),
        ("Hud-PopupNotice", () => ShowPopup("Example", ButtonController.Type.OK)),
    ];

    public override void Build(World world)
    {
        new GalleryScene().Build(world);
        world.All<Camera>(includeInactive: true).First(camera => camera.Object.Name == "Eye").Object.DestroyNow();
        new SceneObject(world, "Utils").Add<Utils>();
        new SceneObject(world, "GUI").Add<GUIController>();
        new SceneObject(world, "Ground").Add<BoxCollider>(floor => floor.Size = new Vector3(14, 0.1f, 13));
        PlayerTemplate.Build(world, new Vector3(0, 1.1f, -5.2f));
        new SceneObject(world, "State").Add<Showing>(state => state.Show = show);
    }

    private static void ShowPopup(string text, params ButtonController.Type[] buttons)
    {
        var page = new SceneObject("Front-end");
        page.Add<InterfaceRoot>();
        page.Add<InterfaceCamera>(camera => camera.Order = 20);
        var popup = PopupTemplate.Build(page);
        popup.SetPopup(text + "_Title", text + "_Content", [.. buttons]);
        popup.Show();
        World.Current.Interface.Hovered = popup.GetDefaultPopupButton();
    }

    /// <summary>Waits until the player has woken up.</summary>
    private sealed class Showing : Component
    {
        public Action? Show;

        protected override void OnStart() => CallLater(nameof(ShowNow), 1.5f);

        private void ShowNow() => Show?.Invoke();
    }
}
