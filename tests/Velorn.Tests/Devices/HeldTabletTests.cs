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
}
