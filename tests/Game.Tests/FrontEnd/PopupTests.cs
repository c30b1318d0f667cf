/*
 * Tests the popup on a bare interface root, without the menu around it: how its buttons are linked
 * for the keys, how long it holds input back, and how the normal and the meta popup get along. The
 * constructor builds a fresh popup for each case.
 */
using Type = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.Tests.FrontEnd;

public sealed class PopupTests : GameTest
{
    private readonly PopupController popup;

    public PopupTests()
    {
        var page = new SceneObject("Front-end");
        page.Add<InterfaceRoot>();
        popup = PopupTemplate.Build(page);
    }

    [Theory]
    [InlineData(Type.YES, Type.NO)]
    [InlineData(Type.YES, Type.BACK)]
    [InlineData(Type.OK, Type.CANCEL)]
    [InlineData(Type.OK, null)]
    [InlineData(null, Type.BACK)]
    public void RightConfirmsAndLeftGoesBack(Type? confirm, Type? dismiss)
    {
        // OfType drops the missing answer, so a popup with a single button is built from the same
        // pair.
        popup.SetPopup("Title", "Content", [.. new[] { confirm, dismiss }.OfType<Type>()]);
        popup.Show();
        var (right, left) = (Button(confirm), Button(dismiss));
        // Confirming is the default; going back is it only where there is nothing to confirm.
        Assert.Same(right ?? left, popup.GetDefaultPopupButton());
        if (right != null)
            Assert.Equal((left, null), (Ways(right).Left, Ways(right).Right));
        if (left != null)
            Assert.Equal((null, right), (Ways(left).Left, Ways(left).Right));

        SceneObject? Button(Type? kind) => kind == null ? null : popup.GetButton(kind.Value);
        static KeyNavigation Ways(SceneObject button) => button.Get<KeyNavigation>()!;
    }

    [Fact]
    public void ItHoldsTheInputBackForAMomentWhileTheGameStandsStill()
    {
        // Stopped game time must not stop the hold. It still lasts 0.25 seconds after the first
        // Show and is over at 0.35.
        World.Time.Scale = 0;
        popup.Show();
        Pass(0.1f);
        popup.Show();
        Pass(0.15f);
        Assert.False(MenuGate.IsOpen);
        Pass(0.1f);
        Assert.True(MenuGate.IsOpen);

        popup.Hide();
        // Closing holds input back too, until the object is switched off.
        Assert.False(MenuGate.IsOpen);
        popup.Object.SetActive(false);
        Assert.True(MenuGate.IsOpen);
    }

    [Fact]
    public void ShownAgainWhileItGoesItStays()
    {
        popup.Show();
        Pass(0.5f);
        // The second Show comes in the middle of the closing, which must not switch the popup off
        // afterwards.
        popup.Hide();
        Pass(0.1f);
        popup.Show();
        Pass(1);
        Assert.True(popup.IsShowingNormalPopup());
        popup.Hide();
        Pass(1);
        Assert.False(popup.m_normal.Object.Active);
    }

    [Fact]
    public void TheMetaPopupStandsAboveAndLeavesTheOtherAlone()
    {
        popup.SetPopup("Title", "Content", [Type.YES]);
        popup.Show();
        popup.SetMetaPopup("Warning", "Content", null);
        popup.ShowMetaPopup();
        Pass(0.3f);
        popup.HideMetaPopup(instant: false);
        Pass(0.3f);
        Assert.Equal((true, false), (popup.IsShowingNormalPopup(), popup.IsShowingMetaPopup()));
        // Closed gently, the meta popup leaves the normal one standing; closed instantly, it takes
        // that one along.
        popup.HideMetaPopup(instant: true);
        Assert.False(popup.IsShowingNormalPopup());
    }
}
