/*
 * Follows a group of two solar panels that reports when both have been lit long enough and when
 * one is off. The listeners append to one string, so its content shows the order of the reports as
 * well as their number.
 */
namespace Velorn.Game.Tests.Gadgets;

public sealed class SolarTests : GameTest
{
    [Fact]
    public void AllPanelsWantLightForAMoment()
    {
        var panels = Enumerable.Range(0, 2).Select(_ =>
        {
            var place = new SceneObject("Panel");
            var look = place.Add<MeshRenderer>();
            return place.Add<SolarPanel>(panel => panel.m_meshRenderer = look);
        }).ToArray();
        var told = "";
        var group = new SceneObject("Group").Add<SolarPanelGroupController>(made => made.panels = panels);
        group.onAllOn.Listen(() => told += "all ");
        group.onAtLeastOneOff.Listen(() => told += "less ");

        foreach (var panel in panels)
            panel.OnHitByLight();
        // 1.3 s of light is too short, so darkness now must prevent the report for all.
        Pass(1.3f);
        panels[0].OnInDarkness();
        Assert.Equal("less ", told);
        Pass(1);
        panels[0].OnHitByLight();
        Pass(1.3f);
        Assert.Equal("less ", told);
        // Together 1.7 s of light since the last hit, which is enough. The earlier 1.3 s must not
        // have been added up, or the report would have come sooner.
        Pass(0.4f);
        Assert.Equal("less all ", told);
        group.SetAllPanelsVisuallyRed();
        panels[0].OnHitByLight();
        panels[1].OnHitByLight();
        Pass(2);
        // After the group has turned its panels red, light on both brings no further "all".
        Assert.Equal("less all less ", told);
    }
}
