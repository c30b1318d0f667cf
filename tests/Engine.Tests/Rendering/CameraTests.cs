namespace Velorn.Engine.Tests.Rendering;

public sealed class CameraTests : IDisposable
{
    private readonly World world = new();
    private readonly Camera camera;

    public CameraTests()
    {
        world.Display.Resize(1600, 900);
        camera = new SceneObject("Eye") { Position = new Vector3(3, 1, -2), LocalAngles = new Vector3(10, 30, 0) }.Add<Camera>();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Points_go_to_the_screen_and_back()
    {
        var ahead = camera.Object.ToWorld(new Vector3(0, 0, 4));
        var middle = camera.WorldToScreen(ahead);
        Assert.True(Vector3.Distance(new Vector3(800, 450, 4), middle) < 0.01f, $"{middle}");
        Assert.True(camera.WorldToScreen(camera.Object.ToWorld(new Vector3(1, 1, 4))) is { X: > 800, Y: > 450 });
        Assert.True(camera.WorldToScreen(camera.Object.ToWorld(new Vector3(0, 0, -4))).Z < 0);

        var point = camera.Object.ToWorld(new Vector3(1.5f, -0.7f, 6));
        var seen = camera.WorldToScreen(point);
        Assert.True(Vector3.Distance(point, camera.ScreenToWorld(seen)) < 1e-3f);
        var ray = camera.ScreenRay(new Vector2(seen.X, seen.Y));
        Assert.True(Vector3.Distance(point, ray.At(Vector3.Distance(ray.Origin, point))) < 1e-3f);
    }

    [Fact]
    public void Things_are_told_when_they_come_into_view_and_leave_it()
    {
        var box = new SceneObject("Box") { Position = camera.Object.ToWorld(new Vector3(0, 0, 5)) }.Add<MeshRenderer>();
        box.Mesh = Shapes.Box(1, 1, 1);
        var told = new List<bool>();
        box.VisibilityChanged += told.Add;
        world.Advance(0.01f);
        Assert.True(box.IsVisible);
        camera.Object.Rotate(new Vector3(0, 180, 0));
        world.Advance(0.01f);
        camera.Object.Rotate(new Vector3(0, 180, 0));
        world.Advance(0.01f);
        box.Object.SetActive(false);
        Assert.Equal([true, false, true, false], told);
    }

    [Fact]
    public void What_walls_hide_from_afar_is_only_seen_near_by()
    {
        var box = new SceneObject("Box") { Position = camera.Object.ToWorld(new Vector3(0, 0, 5)) }.Add<MeshRenderer>();
        (box.Mesh, box.SeenWithin) = (Shapes.Box(1, 1, 1), 8);
        foreach (var (away, isSeen) in (ReadOnlySpan<(float, bool)>)[(5, true), (9, false), (7, true)])
        {
            box.Object.Position = camera.Object.ToWorld(new Vector3(0, 0, away));
            world.Advance(0.01f);
            Assert.Equal(isSeen, box.IsVisible);
        }
    }

    [Fact]
    public void A_thing_is_seen_where_it_is_however_it_came_there()
    {
        Vector3 ahead = camera.Object.ToWorld(new Vector3(0, 0, 5)), behind = camera.Object.ToWorld(new Vector3(0, 0, -5));
        var other = new SceneObject("Other").Add<MeshRenderer>();
        var cart = new SceneObject("Cart") { Position = ahead };
        var box = new SceneObject("Box", cart).Add<MeshRenderer>(one => one.Mesh = Shapes.Box(1, 1, 1));
        Expect(true, "at first");
        cart.Position = behind;
        Expect(false, "it rode away");
        other.Object.DestroyNow();
        cart.Position = ahead;
        Expect(true, "it is back, and has taken the place of another one that left");
        box.Enabled = false;
        cart.Position = behind;
        Expect(false, "switched off");
        box.Enabled = true;
        Expect(false, "it moved meanwhile");
        box.Mesh = Shapes.Box(20, 20, 20);
        Expect(true, "it has grown");

        void Expect(bool isSeen, string when)
        {
            world.Advance(0.01f);
            Assert.True(isSeen == box.IsVisible, when);
        }
    }

    [Fact]
    public void Writing_on_ones_own_material_leaves_the_shared_one_alone()
    {
        var shared = new Material { Colour = Colour.Red };
        MeshRenderer Add() => new SceneObject("Thing").Add<MeshRenderer>(one => one.Material = shared);
        var (first, second) = (Add(), Add());
        first.OwnMaterial.Colour = Colour.Green;
        Assert.Same(first.OwnMaterial, first.Material);
        Assert.Equal((Colour.Green, Colour.Red), (first.Material!.Colour, second.Material!.Colour));
        shared.Smoothness = 0.9f;
        Assert.Equal(0.9f, second.Material.Smoothness);
    }
}
