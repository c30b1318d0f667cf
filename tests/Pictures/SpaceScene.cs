using Velorn.Templates;

namespace Velorn.Gallery;

/// <summary>A dark room with a <see cref="Space.Window"/>, and planets behind it.</summary>
public sealed class SpaceScene : Scene
{
    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Sky, air.SkyLight, air.Ambient, air.Exposure) = (Space.Stars, Palette.Dark.Colour, Palette.Hex("202C34"), 0.7f);
        var eye = new SceneObject(world, "Eye") { Position = new(0, 1.66f, 1), LocalAngles = new(0, 4, 0) }.Add<Camera>();
        var far = new SceneObject(world, "Far") { Position = new(0, 1000, 0) };
        foreach (var (i, (x, y, z, radius)) in (((float, float, float, float)[])[(3, 1, 16, 2), (-9, 3, 30, 5), (12, -4, 40, 3)]).Index())
            far.Moving("Planet", Shapes.Sphere(radius, 32), new[] { Palette.SoftAmber, Palette.Bone, Palette.TealPaint }[i], new(x, y, z));
        far.Shine(new(-10, 12, 0), Palette.AmberLight, 3, 60).IsFixed = false;
        var room = Room.Build(new SceneObject(world, "Room"), "Room", default, new(8, 4, 9), new RoomLook { Ceiling = null });
        Lamps.Strip(room, new(0, 3.7f, 3), 2, 0, 0.6f, 9);
        Space.Window(room, new(0, 0.5f, 7), new(4, 2.6f), far, eye.Object);
    }
}
