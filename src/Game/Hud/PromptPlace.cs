namespace Velorn.Game.Hud;

/// <summary>
/// Where the prompt stands: above its thing, or beside one that has words above it; always whole on the screen, and off all that is to
/// be read. Heights on the screen are parts of its own.
/// </summary>
internal sealed class PromptPlace(InGameUIManager hud)
{
    /// <summary>The prompt's half height, and the least width of its text.</summary>
    internal const float Half = 70;

    /// <summary>Its extent below and above its middle, and the lowest and highest position of its middle.</summary>
    private const float BelowMiddle = 0.065f, AboveMiddle = 0.08f, LowestPlace = 0.07f, HighestPlace = 0.86f;

    /// <summary>How far beyond the picture's side the middle of a thing is of which a part can still be seen, as a part of the width.</summary>
    private const float HardlySeen = 0.1f;

    /// <summary>Metres from the eye within which another thing could be taken for the one that is meant.</summary>
    private const float FarthestThing = 6;

    /// <summary>Beside each other, texts may seem to overlap by so much.</summary>
    private const float Touching = 0.5f;

    /// <summary>More are never side by side.</summary>
    private const int MostTexts = 8;

    /// <summary>Closer to the bars, it would look like one of them.</summary>
    private const float AirOverBars = 30;

    private const int Corners = 8;

    /// <summary>From a flower's foot to above its petals.</summary>
    private static readonly Vector3 flowerHead = new(0, 0.6f, 0);

    private static float ScreenHeight => World.Current.Display.Height;

    private SceneObject Panel => hud.prompt.panel;

    /// <summary>The prompt's half width, and some air.</summary>
    private float HalfWidth => MathF.Max(hud.prompt.label.TextSize.X, Half) / 2 + Theme.Gap;

    public static bool IsInPicture(SceneObject thing, Camera eye)
    {
        var seen = eye.WorldToScreen(thing.Position + OffsetOf(thing));
        return seen.Z >= 0 && MathF.Abs(seen.X / World.Current.Display.Width - 0.5f) < 0.5f + HardlySeen;
    }

    public void Follow(SceneObject thing, Camera eye)
    {
        var seen = eye.WorldToScreen(thing.Position + OffsetOf(thing));
        var usual = new Vector2(seen.X, seen.Y);
        Panel.Position = hud.m_inGameUICamera.ScreenToPage(HasWordsAbove(thing) ? Beside(thing, eye, usual) : Above(thing, eye, usual));
        KeepOnScreen();
        // What it makes room for may push it onto the next text.
        for (var tries = 0; tries < MostTexts && MakesRoom(); tries++)
        {
        }
    }

    /// <summary>From a thing's middle to where its prompt usually stands, in metres.</summary>
    public static Vector3 OffsetOf(SceneObject? thing) => new(0, thing switch
    {
        null => 0,
        // No level here has one, but those of other editions name their terminals so.
        { Name: var name } when name.Contains("Computer") => 0.5f,
        _ when thing.Get<FlowerController>() != null => 0.75f,
        _ when thing.Get<InterrupteurController>() is { } lever => lever.promptBelow > 0 ? -lever.promptBelow : 0.3f,
        _ when IsTabletAtSlot(thing) => 0,
        _ when thing.Get<BlocScript>() is { } bloc => bloc is { isTablet: true, isPowerCore: false } ? 0.25f : 0.35f,
        _ => 0,
    }, 0);

    private static bool HasWordsAbove(SceneObject thing) => IsTabletAtSlot(thing) || thing.Get<InterrupteurController>() is { hasWordsAbove: true };

    /// <summary>Above and below it stand the words that one wants to compare.</summary>
    private static bool IsTabletAtSlot(SceneObject thing) =>
        thing.Get<BlocScript>() is { isTablet: true } tablet && (tablet.isAtPowerCoreInsertPosition || tablet.IsInsertedInPowerCoreSlot())
        || thing.Parent?.Get<PowerCoreController>() is { isTabletSlot: true };

    /// <summary>At its right, half way up, or at its left if another thing stands there before it.</summary>
    private Vector2 Beside(SceneObject thing, Camera eye, Vector2 usual)
    {
        var (left, right, height) = (usual.X, usual.X, usual.Y);
        if (thing.Get<Collider>() is { } shape)
        {
            height = eye.WorldToScreen(shape.Bounds.Centre).Y;
            for (var corner = 0; corner < Corners; corner++)
            {
                var seen = eye.WorldToScreen(Corner(shape, corner)).X;
                (left, right) = (MathF.Min(left, seen), MathF.Max(right, seen));
            }
        }
        height = OnScreen(height);
        var half = HalfWidth * ScreenHeight / Theme.PageHeight;
        Vector2 usually = new(right + half, height), other = new(left - half, height);
        return IsOnNearer(thing, eye, usually) && !IsOnNearer(thing, eye, other) ? other : usually;
    }

    /// <summary>For a thing that is close, and so large on the screen: above its upper edge, but never off the screen.</summary>
    private static Vector2 Above(SceneObject thing, Camera eye, Vector2 usual)
    {
        if (thing.Get<FlowerController>() != null && CoversFlower())
            return usual with { Y = MathF.Max(LowestPlace * ScreenHeight, eye.WorldToScreen(thing.Position).Y - AboveMiddle * ScreenHeight) };
        var isOnFace = thing.Get<InterrupteurController>() is { promptBelow: > 0 };
        // Over its head, it belongs to nothing else: on its face it would hang right above the nearer one.
        if (isOnFace && IsOnNearer(thing, eye, usual))
            usual = usual with { Y = eye.WorldToScreen(TopOf(thing)).Y + BelowMiddle * ScreenHeight };
        if (isOnFace || thing.Get<Collider>() is not { IsTrigger: false, Bounds: var bounds } shape)
            return usual with { Y = OnScreen(usual.Y) };
        // Behind a lid's far edge, it would stand on the floor beside it.
        if (IsLid(bounds))
            return usual with { Y = OnScreen(MathF.Max(usual.Y, eye.WorldToScreen(bounds.Centre).Y + BelowMiddle * ScreenHeight)) };
        var edge = usual.Y;
        for (var corner = 0; corner < Corners; corner++)
        {
            var seen = eye.WorldToScreen(Corner(shape, corner));
            if (seen.Z > 0)
                edge = MathF.Max(edge, seen.Y + BelowMiddle * ScreenHeight);
        }
        var above = usual with { Y = OnScreen(edge) };
        return IsOnAnother(thing, eye, above) ? usual with { Y = OnScreen(eye.WorldToScreen(bounds.Centre).Y) } : above;

        // For whoever looks down at it, there is only room below it.
        bool CoversFlower() => MathF.Min(usual.Y, HighestPlace * ScreenHeight) - BelowMiddle * ScreenHeight
            < eye.WorldToScreen(thing.Position + flowerHead).Y;
    }

    private static float OnScreen(float height) => Math.Clamp(height, LowestPlace * ScreenHeight, HighestPlace * ScreenHeight);

    /// <summary>Those of a box that stands aslant are its own: beside and above it, there is much air in its bounds.</summary>
    private static Vector3 Corner(Collider thing, int number)
    {
        var side = new Vector3((number & 1) - 0.5f, (number >> 1 & 1) - 0.5f, (number >> 2 & 1) - 0.5f);
        return thing is BoxCollider box ? box.Object.ToWorld(box.Centre + side * box.Size) : thing.Bounds.Centre + side * (thing.Bounds.Max - thing.Bounds.Min);
    }

    private static Vector3 TopOf(SceneObject thing) =>
        thing.Position with { Y = thing.GetAllInChildren<Collider>().Max(part => part.Bounds.Max.Y) };

    /// <summary>It lies in the floor, and is so large that the prompt has room on it.</summary>
    private static bool IsLid(Bounds thing) => thing.Max - thing.Min is { X: > 1.2f, Y: < 0.4f, Z: > 1.2f };

    /// <summary>There, the prompt would lie on another switch that stands before the one that it means.</summary>
    private static bool IsOnNearer(SceneObject thing, Camera eye, Vector2 place)
    {
        var lever = thing.Get<InterrupteurController>();
        if (lever == null)
            return false;
        var away = Vector3.Distance(eye.Object.Position, thing.Position);
        foreach (var below in (ReadOnlySpan<float>)[0, BelowMiddle])
        {
            if (World.Current.Physics.RayCast(eye.ScreenRay(place - new Vector2(0, below * ScreenHeight)), away, out var hit, GameLayers.Looked)
                && ActivableController.Resolve(hit.Object).Item1 is { } nearer && nearer != lever)
                return true;
        }
        return false;
    }

    /// <summary>On the face of a cube that stands behind it, the prompt would name the wrong one: then it stands on the thing itself.</summary>
    private static bool IsOnAnother(SceneObject thing, Camera eye, Vector2 place) =>
        World.Current.Physics.RayCast(eye.ScreenRay(place), FarthestThing, out var hit, GameLayers.Looked, hitTriggers: false)
        && hit.Object != thing && hit.Object.Get<BlocScript>() != null && thing.Get<BlocScript>() != null;

    /// <summary>A thing can be used that is hardly seen at the side.</summary>
    private void KeepOnScreen()
    {
        var reach = hud.Get<InterfaceRoot>()!.Width / 2 - HalfWidth;
        Panel.LocalPosition = Panel.LocalPosition with { X = Math.Clamp(Panel.LocalPosition.X, -reach, reach) };
    }

    /// <summary>For all that else is to be read.</summary>
    /// <returns>Whether it had to move.</returns>
    private bool MakesRoom()
    {
        // In this order: each may push it onto the next.
        var hasMoved = KeepOff(hud.healthGround, -AirOverBars) | KeepOff(hud.fuelGround, -AirOverBars) | KeepOff(hud.hoverGround, -AirOverBars)
            | KeepOff(hud.notices.background) | KeepOff(hud.scoreBGSprite) | KeepOff(hud.achievementCard.card.Get<Sprite>())
            | KeepOff(hud.subtitles.words.ground, SoftText.Edge) | KeepOff(hud.subtitles.lesson.ground, SoftText.Edge) | KeepOff(hud.tasks.PlaceLine?.ground, SoftText.Edge);
        foreach (var line in hud.tasks.Lines)
            hasMoved |= KeepOff(line.ground, SoftText.Edge);
        foreach (var card in hud.m_currentTutorials)
            hasMoved |= KeepOff(hud.GetTutorial(card).m_background);
        return hasMoved;
    }

    /// <summary>It goes to that side of a text that is nearer to the screen's middle; there is always room.</summary>
    private bool KeepOff(Sprite? ground, float softEdge = 0)
    {
        // A bar that opens has no height yet.
        if (ground is not { Object: { ActiveInHierarchy: true, Parent.LocalScale.Y: > 0.1f } words })
            return false;
        var beside = words.ToLocal(Panel.Position);
        var (wide, high) = (ground.Width / 2 + HalfWidth - softEdge, ground.Height / 2 + Half - softEdge);
        if (MathF.Abs(beside.X) >= wide || MathF.Abs(beside.Y) >= high - Touching)
            return false;
        var middle = words.ToLocal(Panel.Parent!.Position).Y;
        var side = MathF.Abs(middle) > high ? middle : beside.Y;
        Panel.Position = words.ToWorld(beside with { Y = side < 0 ? -high : high });
        return true;
    }
}
