using System.Reflection;

namespace Velorn.Scenes.Yard;

/// <summary>A test scene with all devices side by side, each in its bay. The aisle runs along x in front of the bays.</summary>
public sealed class DeviceYard : Scene
{
    private const float Aisle = 5;

    /// <summary>The bays of the scene, from left to right.</summary>
    public IReadOnlyList<Bay> Bays { get; } =
    [
        .. Assembly.GetExecutingAssembly().GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Bay)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (Bay)Activator.CreateInstance(type)!),
    ];

    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("3A5058"), Palette.Hex("10242A"), 0.006f);
        air.Exposure = 0.7f;

        var yard = new SceneObject(world, "Yard");
        var length = Bays.Count * Bay.Width;
        yard.Block("Aisle", new(0, -0.4f, -Aisle), new(length, 0, 0), Palette.PaleFloor, 0);
        Wall.Build(yard, "Front wall", new(0, -Aisle), new(length, -Aisle), 0, Bay.Height, Palette.Teal);
        Wall.Build(yard, "Left wall", new(0, -Aisle), new(0, 0), 0, Bay.Height, Palette.Teal);
        Wall.Build(yard, "Right wall", new(length, -Aisle), new(length, 0), 0, Bay.Height, Palette.Teal);
        // Falling into a pit leads back through a death.
        var abyss = yard.Group("KillZones");
        Volumes.Abyss(abyss, new(-20, -12, -20), new(length + 20, -10, 30));
        for (var i = 0; i < Bays.Count; i++)
            BuildBay(yard, Bays[i], (i + 0.5f) * Bay.Width);

        yard.Start(new(1, 0, -Aisle / 2));
        LevelParts.Build(world, player => player.view.Camera.FarPlane = 160);
    }

    private static void BuildBay(SceneObject yard, Bay bay, float middle)
    {
        const float Side = Bay.Width / 2;
        var place = yard.Group(bay.Name, new(middle, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(place, "Side wall", new(side * Side, 0), new(side * Side, bay.Length), -4, Bay.Height, Palette.Bone, 0.2f);
        Wall.Build(place, "Back wall", new(-Side, bay.Length), new(Side, bay.Length), -4, Bay.Height, Palette.Teal);
        Lamps.Strip(place, new(0, Bay.Height - 0.2f, 1.5f), 3, 0, 1, 9);
        for (var z = 7f; z < bay.Length; z += 6)
            Lamps.Strip(place, new(0, Bay.Height - 0.2f, z), 3, 0, 0.8f, 9);

        var sign = new SceneObject("Name", place) { LocalPosition = new(0, Bay.Height - 0.7f, 0), LocalScale = new(0.004f) };
        sign.Add<WorldPage>(page => (page.Width, page.Height) = (1200, 130));
        sign.AddLabel("Text", bay.Name, new Vector2(1200, 130)).FontSize = 90;
        bay.Build(place);
    }
}
