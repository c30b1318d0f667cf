using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

public sealed class HeldTabletTests : GameTest
{
    /// <summary>It is held closer instead, and drawn smaller, until it is put down.</summary>
    [Fact]
    public void BeforeAWallATabletIsNotHeldInIt()
    {
        GameContent.AddTo(World);
        new SceneObject("GUI").Add<GUIController>();
        var room = new SceneObject("Room");
        room.Block("Floor", new(-4, -1, -4), new(4, 0, 4), Palette.Floor, 0);
        room.Block("Wall", new(-4, 0, 2), new(4, 3, 2.2f), Palette.Floor, 0);
        var tablet = Tablets.Tablet(room, default, "Tablet", "WORD").associatedBlocScript!;
        PlayerTemplate.Build(World, new Vector3(0, 1.05f, -1.5f));
        Pass(1.5f);
        tablet.ActivateBloc();
        Pass(0.5f);
        var look = tablet.m_defaultObject!;
        Assert.Equal(1, look.LocalScale.X);

        Input.Press(Key.W);
        Pass(2);
        Input.Release(Key.W);
        Assert.True(Controls.Instance!.Object.Position.Z > 1.5f);
        Assert.All(look.GetAllInChildren<MeshRenderer>(), part => Assert.True(part.Bounds.Max.Z < 2, $"{part.Object.Name} reaches to {part.Bounds.Max.Z}"));
        Assert.InRange(look.LocalScale.X, 0.2f, 0.99f);

        tablet.DeactivateBloc();
        Assert.Equal((false, 1f), (tablet.activated, look.LocalScale.X));
    }

    /// <summary>In the hands it can be read, and throws no shadow. Before a slot it is transparent until it is put in, also the second time.</summary>
    [Fact]
    public void ATabletBeforeASlotDoesNotLookInserted()
    {
        GameContent.AddTo(World);
        new SceneObject("GUI").Add<GUIController>();
        var room = new SceneObject("Room");
        room.Block("Floor", new(-4, -1, -8), new(4, 0, 4), Palette.Floor, 0);
        var tablet = Tablets.Tablet(room, default, "Tablet", "WORD").associatedBlocScript!;
        var reader = Tablets.Reader(room, new(0, 1.6f, 2), 180, "WORD");
        PlayerTemplate.Build(World, new Vector3(0, 1.05f, -6));
        Pass(1.5f);
        (bool IsSolid, bool IsClear, bool HasShadow) Look() => (tablet.m_defaultObject!.ActiveInHierarchy, tablet.m_transparentObject!.ActiveInHierarchy,
            tablet.m_defaultObject.GetAllInChildren<MeshRenderer>(includeInactive: true).Exists(part => part.CastsShadows));
        Assert.Equal((true, false, true), Look());

        for (var time = 0; time < 2; time++)
        {
            tablet.ActivateBloc();
            Pass(0.5f);
            Assert.Equal((true, false, false), Look());

            Controls.Instance!.Object.Position = new Vector3(0, 1.05f, 0);
            Pass(1);
            Assert.Equal((reader, (false, true, false)), (tablet.m_targetPowerCore, Look()));

            tablet.DeactivateBloc();
            Assert.Equal((tablet, (true, false, true)), (reader.m_activePowerCore, Look()));
            Controls.Instance!.Object.Position = new Vector3(0, 1.05f, -6);
            Pass(0.5f);
        }
    }
}
