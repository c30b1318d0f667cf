namespace Velorn.Scenes.Yard;

/// <summary>Two writers with different keys, a reader that accepts one of them, and its door.</summary>
internal sealed class TabletsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        const float Back = Depth - Wall.Thickness / 2;
        Floor(bay);
        var lamp = Lamps.Switched(Lamps.Sconce(bay, new(0, 3, Back), 180));
        Tablets.Tablet(bay, new(0, 0, 3), "YardTablet", "HARBOUR");
        Tablets.Writer(bay, new(-2.4f, 1.4f, Back), 180, "HARBOUR");
        Tablets.Writer(bay, new(2.4f, 1.4f, Back), 180, "LODESTAR");
        Tablets.Reader(bay, new(0, 1.4f, Back), 180, "LODESTAR").m_onCorrectKeyInsert.Add(lamp, nameof(RealtimeCeilingLight.SwitchOn));
    }
}
