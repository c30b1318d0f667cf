namespace Velorn.Scenes.Yard;

/// <summary>An allowed area. Whoever leaves it is warned, and is soon put back before the bay.</summary>
internal sealed class BorderBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Vector3 from = new(-2.5f, 0, 2.5f), to = new(2.5f, 3, 7.5f);
        Mark(bay, from, to, Palette.Amber);
        bay.Trigger("Allowed area", "Untagged", from, to).Add<ContainmentBox>().m_resetTransform = bay.Group("Way back", new(0, 1.02f, -1));
    }
}
