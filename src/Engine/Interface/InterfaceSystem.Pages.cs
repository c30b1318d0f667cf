namespace Velorn.Engine.Interface;

public sealed partial class InterfaceSystem
{
    internal List<InterfaceRoot> Roots { get; } = [];

    internal List<WorldPage> WorldPages { get; } = [];

    /// <summary>What shows on the window.</summary>
    internal DisplayList Screen { get; } = new();

    /// <summary>Lays the pages out and collects what is to be drawn.</summary>
    internal void Arrange()
    {
        var (width, height) = world.Display.WindowSize;
        Screen.Begin(width, height);
        SortRoots();
        foreach (var root in Roots)
        {
            root.Measure();
            if (root.IsShown)
                Screen.Add(root.Object, root.ToPixels, root.Camera);
        }
        Screen.End();
        foreach (var page in WorldPages)
            page.Arrange();
        Immediate.Begin(new Vector2(world.Display.Width, world.Display.Height));
        world.Phases.Run(Phase.Draw);
    }

    /// <summary>Whether navigation may lead to it: it receives input and is not covered.</summary>
    internal bool IsReachable(SceneObject thing, SceneObject? from = null)
    {
        if (thing.Get<HitArea>() is not { IsActiveAndEnabled: true } area || !TakesKeys(thing))
            return false;
        // Scrolled out of view, it can only be reached from within the same view.
        if (!Screen.Shows(area))
            return thing.Parent?.GetInParents<ScrollView>() is { } view && from?.IsWithin(view.Object) == true;
        var over = Screen.Find(Vector2.Transform(area.Reach(thing.Get<Widget>()).Centre, area.ToPixels), PointerKind.None);
        return over != null && (over.Object.IsWithin(thing) || thing.IsWithin(over.Object));
    }

    /// <summary>Whether keys may act on something: it is not hidden, and the camera of its page lets them.</summary>
    public static bool TakesKeys(SceneObject thing) => !IsHidden(thing)
        && thing.GetInParents<InterfaceRoot>()?.Camera is not { IsGone: false, TakesController: false };

    /// <summary>Inactive, or below a panel that is disabled or transparent.</summary>
    internal static bool IsHidden(SceneObject thing)
    {
        for (var at = thing; at != null; at = at.Parent)
        {
            if (at.Get<Panel>() is { } panel && (!panel.Enabled || panel.Alpha <= 0))
                return true;
        }
        return !thing.ActiveInHierarchy;
    }

    /// <summary>Insertion sort is stable, and fast for sorted lists.</summary>
    private void SortRoots()
    {
        for (var i = 1; i < Roots.Count; i++)
        {
            for (var at = i; at > 0 && Roots[at - 1].Order > Roots[at].Order; at--)
                (Roots[at - 1], Roots[at]) = (Roots[at], Roots[at - 1]);
        }
    }
}
