namespace Velorn.Templates;

/// <summary>
/// Tablets that store a key, writers that put a key on them, and readers that require a certain one. All display their
/// key.
/// </summary>
public static class Tablets
{
    private const float Width = 0.26f, Height = 0.36f, Depth = 0.035f;

    /// <summary>The page with its word is so large, and its middle so far up.</summary>
    private const float PageWidth = 0.23f, PageHeight = 0.29f, PageUp = 0.012f;

    /// <summary>What is left of one around its page while it is transparent.</summary>
    private static readonly Mesh frame = Frame();

    /// <summary>A tablet on the floor or a table. Without a key it must be written first.</summary>
    public static TabletController Tablet(SceneObject parent, Vector3 at, string id, string key = "", float lostBelow = 6)
    {
        var size = new Vector3(Width, Height, Depth);
        // Held with the x axis pointing away from the player.
        var thing = Cores.Carried(parent, "Tablet", at + new Vector3(0, Depth / 2, 0), new Vector3(Depth, Height, Width), frame, lostBelow);
        (thing.isTablet, thing.isEncryptionKey) = (true, true);
        // It is small, so aiming near it is enough to pick it up.
        var near = thing.Object.Group("Near");
        near.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new(0.3f, 0.8f, 0.8f), true));
        thing.moreDisableWhenInHands = [near];
        thing.Object.LocalAngles = new Vector3(0, -90, -90);
        SceneObject look = thing.m_defaultObject!, clear = thing.m_transparentObject!;
        look.LocalAngles = clear.LocalAngles = new Vector3(0, 90, 0);
        look.Moving("Case", Shapes.BevelledBox(size, 0.012f), Palette.Casing);
        look.Moving("Rim", Shapes.BevelledBox(Width - 0.02f, 0.012f, Depth + 0.006f, 0.003f), Palette.Brass, new Vector3(0, -Height / 2 + 0.03f, 0));
        LocalisedLabel[] words = [Word(look, Theme.Deep), Word(clear, Cores.HeldColour)];
        thing.Object.Add<UniqueId>(name => name.uniqueId = id);
        thing.Object.Add<PowerCoreBlocController>(made => (made.isTablet, made.blocScript, made.m_light1) = (true, thing, thing.m_light));
        return thing.Object.Add<TabletController>(tablet =>
        {
            (tablet.isEncryptionKey, tablet.associatedBlocScript) = (true, thing);
            (tablet.activeKey, tablet.remainingTime) = (key, key.Length > 0 ? 600 : -1);
            tablet.onFormatKey.Listen(() => Array.ForEach(words, word => word.Key = TabletController.WordFor(tablet.activeKey)));
        });

        LocalisedLabel Word(SceneObject tablet, Colour background)
        {
            var page = new SceneObject("Page", tablet) { LocalPosition = new Vector3(0, PageUp, -Depth / 2 - 0.002f), LocalScale = new Vector3(0.001f) };
            page.Add<WorldPage>(made => (made.Width, made.Height, made.Background) = (PageWidth * 1000, PageHeight * 1000, background));
            var text = page.AddLabel("Key", "", new Vector2(PageWidth * 1000 - 16, 120));
            (text.FontSize, text.Overflow) = (40, TextOverflow.Shrink);
            return text.Object.Add<LocalisedLabel>(label => label.Key = TabletController.WordFor(key));
        }
    }

    private static Mesh Frame()
    {
        const float Side = (Width - PageWidth) / 2, Top = (Height - PageHeight) / 2 - PageUp, Bottom = Height - PageHeight - Top;
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(side * (Width - Side) / 2, PageUp, 0), new(Side, PageHeight, Depth));
        return build.Box(new(0, (Height - Top) / 2, 0), new(Width, Top, Depth)).Box(new(0, (Bottom - Height) / 2, 0), new(Width, Bottom, Depth))
            .Build("Tablet frame", isMeasured: false);
    }

    /// <summary>Writes its key to tablets. On a wall; its z axis points away from it.</summary>
    public static PowerCoreController Writer(SceneObject parent, Vector3 at, float yaw, string key)
    {
        var slot = Slot(parent, "Key writer", at, yaw);
        (slot.encKeyToProvide, slot.encDurationToProvide) = (key, 600);
        return slot;
    }

    /// <summary>Requires a key. The results are its events <c>m_onCorrectKeyInsert</c> and <c>m_onWrongKeyInsert</c>.</summary>
    public static PowerCoreController Reader(SceneObject parent, Vector3 at, float yaw, string key)
    {
        var slot = Slot(parent, "Key reader", at, yaw);
        slot.requiredEncKey = key;
        return slot;
    }

    private static PowerCoreController Slot(SceneObject parent, string name, Vector3 at, float yaw)
    {
        var place = parent.Group(name, at, yaw);
        place.Tag = "PowerCoreSlot";
        place.Detail("Plate", Shapes.BevelledBox(0.5f, 0.56f, 0.06f, 0.02f), Palette.Casing, new Vector3(0, 0, 0.03f));
        place.Detail("Shelf", Shapes.BevelledBox(0.34f, 0.04f, 0.11f, 0.012f), Palette.Brass, new Vector3(0, -Height / 2 - 0.025f, 0.1f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            place.Fine("Guide", Shapes.Box(0.012f, Height, 0.012f), [Palette.Cyan], new Vector3(side * (Width / 2 + 0.025f), 0, 0.064f));
        var slot = Cores.AddSlot(place, new Vector3(0, 0, 0.095f), new Vector3(0.5f, 0.56f, 0.3f));
        slot.m_powerCoreHolder!.LocalAngles = new Vector3(0, 90, 0);
        slot.isTabletSlot = true;
        slot.titleScreen = Screens.Monitor(place, new Vector3(0, 0.78f, 0), 0, "", 0.9f, 0.2f);
        slot.centerScreen = Screens.Monitor(place, new Vector3(0, 0.48f, 0), 0, "", 0.9f, 0.26f);
        // The two frames meet. Their bevels would be a dashed line.
        place.Detail("Joint", Shapes.Panel(0.97f, 0.07f), Palette.Casing, new Vector3(0, 0.645f, 0.083f), new Vector3(0, 180, 0));
        slot.belowScreen = Screens.Monitor(place, new Vector3(0, -0.46f, 0), 0, "", 0.9f, 0.2f);
        return slot;
    }
}
