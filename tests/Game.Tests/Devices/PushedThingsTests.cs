/*
 * Tests how belts, water and platforms act on loose bodies, by letting the physics run and reading
 * where things end up. Prop makes the body and adds the component under test to it, while Floor
 * and Belt make the ground. Their heights are matched so that upper faces lie at y = 0, where a
 * prop one metre high rests with its middle at 0.5. Most expected positions follow from speed
 * times time, with a tolerance for the start and for friction.
 */
namespace Velorn.Game.Tests.Devices;

/// <summary>Loose things on belts, in water and on platforms.</summary>
public sealed class PushedThingsTests : GameTest
{
    private static T Prop<T>(string name, Vector3 at, Action<T>? setup = null) where T : Component, new()
    {
        var prop = new SceneObject(name) { Position = at, Tag = "Destructible" };
        prop.Add<BoxCollider>();
        prop.Add<RigidBody>(body => body.Mass = 500);
        // The component comes last, when the collider and the body are already on the object for
        // it to find.
        return prop.Add(setup);
    }

    private static SceneObject Floor(string tag = "Untagged")
    {
        // One metre thick with its middle at -0.5, so the upper face is at 0.
        var floor = new SceneObject("Floor") { Position = new Vector3(0, -0.5f, 0), Tag = tag };
        floor.Add<BoxCollider>(box => box.Size = new Vector3(40, 1, 40));
        return floor;
    }

    [Fact]
    public void ABeltCarriesPropsAndWakesThemForANewSpeed()
    {
        var belt = Floor("MovePlayer").Add<MovePlayer>();
        var prop = Prop<ReactToAdditionalForces>("Physics box", new Vector3(0, 0.5f, 0)).Object;
        // Three seconds on a belt that stands still give the prop time to come to rest. The new
        // speed must then reach a body that nothing else is moving.
        Pass(3);
        Assert.Equal(0, prop.Position.X, 0.01f);
        belt.moveSpeed = new Vector3(2, 0, 0);
        // Setting the field alone is not what is tested: this call passes the new speed on to what
        // already lies on the belt. A second at 2 m/s then makes 2 m.
        belt.UpdateSpeedOfActiveObjects(true);
        Pass(1);
        Assert.Equal(2, prop.Position.X, 0.15f);
    }

    /// <summary>Put down where one belt ends and the next begins, whichever it touches first.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACubeGoesFromBeltToBelt(bool nearFirst)
    {
        // Lowered to an upper face at -1, out of the cube's reach, so that only the belts can
        // carry it.
        Floor().Position += new Vector3(0, -1, 0);
        // The order of building is swapped between the two cases. The belts are 4 m long with
        // middles at -2 and 2, so they meet at z = 0, right under the cube.
        foreach (var near in (bool[])[nearFirst, !nearFirst])
            Belt(near ? -2 : 2);
        var cube = Prop<BlocScript>("Cube", new Vector3(0, 0.52f, 0)).Object;
        Pass(1);
        Assert.Equal(2, cube.Position.Z, 0.2f);
    }

    [Fact]
    public void ABeltThatGoesOutCarriesNothingOn()
    {
        // Level with the belt's upper face, so the cube keeps its height when the belt vanishes
        // and only its drift is measured.
        Floor();
        var light = Belt(0);
        var cube = Prop<BlocScript>("Cube", new Vector3(0, 0.52f, -1)).Object;
        Pass(0.5f);
        Assert.True(cube.Position.Z > -0.5f);
        light.Object.SetActive(false);
        // Time to slide to a halt before the place is noted.
        Pass(0.3f);
        var place = cube.Position.Z;
        Pass(1);
        Assert.Equal(place, cube.Position.Z, 0.05f);
    }

    private static MovePlayer Belt(float z)
    {
        var belt = new SceneObject("Belt") { Tag = "MovePlayer", Position = new Vector3(0, -0.15f, z) };
        belt.Add<BoxCollider>(box => box.Size = new Vector3(2, 0.3f, 4));
        return belt.Add<MovePlayer>(made => made.moveSpeed = new Vector3(0, 0, 2));
    }

    /// <summary>
    /// A cube of one metre sinks by its density over that of water: 500 / 1000 leaves its middle at
    /// the surface, 900 / 1000 puts 0.9 m under and the middle at 0.5 - 0.9 = -0.4.
    /// </summary>
    [Theory]
    [InlineData(500, 0)]
    [InlineData(900, -0.4f)]
    public void APropFloatsAsDeepAsItIsDense(float density, float middle)
    {
        var prop = Prop<ReactToAdditionalForces>("Barrel", new Vector3(0, 1, 0), made =>
            (made.reactToWater, made.waterLevel, made.density, made.DAMPFER) = (true, 0, density, 1));
        // Ten metres deep around y = -5, so its top agrees with the waterLevel of 0 given to the
        // prop.
        var water = new SceneObject("DeepWaterEnterTrigger") { Position = new Vector3(0, -5, 0) };
        water.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(20, 10, 20), true));
        Pass(12);
        // The force grows with the root of the depth, so that light things lie a little higher.
        Assert.Equal(middle, prop.Object.Position.Y, 0.3f);
        // Guards against a prop that merely passes the right height while still bobbing.
        Assert.True(prop.rb!.Velocity.Length() < 0.2f);
    }

    [Fact]
    public void TooManyPointsAreDrawnTogether()
    {
        // Three slices along three axes would give 27 points; they are merged down to 16.
        var prop = Prop<ReactToAdditionalForces>("Barrel", Vector3.Zero, made => (made.reactToWater, made.slicesPerAxis) = (true, 3));
        Assert.Equal(16, prop.Points.Count);
    }

    [Fact]
    public void AStackRidesThroughItsLowestAndStepsOffWithIt()
    {
        var platform = new SceneObject("Platform") { Position = new Vector3(0, -0.5f, 0) }.Add<MovingPlatformController>();
        platform.Object.Add<BoxCollider>(box => box.Size = new Vector3(4, 1, 4));
        // The volume covers y = 0 to 0.5 above the platform. The low prop stands in it; the high
        // one settles on top at 1 to 2, outside it, and can only know the platform through the low
        // one.
        var volume = new SceneObject("ObjectsMoveTrigger", platform.Object) { LocalPosition = new Vector3(0, 0.75f, 0) };
        volume.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(4, 0.5f, 4), true));
        var low = Prop<ReactToMovingPlatforms>("Low", new Vector3(0, 0.5f, 0));
        var high = Prop<ReactToMovingPlatforms>("High", new Vector3(0, 1.6f, 0));
        Pass(1);
        Assert.Equal((platform, true), (low.GetActiveMovingPlatform(), low.IsDirectContact()));
        Assert.Equal((platform, false), (high.GetActiveMovingPlatform(), high.IsDirectContact()));
        // No time passes between the pickup and the check, so the release must reach the upper
        // prop within this call.
        low.OnPickup();
        Assert.Equal((null, null), (low.GetActiveMovingPlatform(), high.GetActiveMovingPlatform()));
    }
}
