/*
 * Tests small components that do one thing to their object, plus a follower with a body and a
 * configurator of materials. The small ones are rows of a table: how to add the component, and
 * what must be true a second later. EachDoesItsOneThing builds an object per row, lets the second
 * pass for them together and reports the names of the rows that fail. A new component of this kind
 * needs only a new row, as long as one second is enough to judge it.
 */
namespace Velorn.Game.Tests.Devices;

public sealed class SmallPartTests : GameTest
{
    private const float Near = 0.05f;

    /// <summary>What each of them has made of its object after a second.</summary>
    private static readonly (string Name, Action<SceneObject> Add, Func<SceneObject, bool> IsRight)[] parts =
    [
        ("Rotation", one => one.Add<Rotation>(turn => turn.rotationSpeed = 90), one => Turned(one, 0, 0, 90)),
        ("Rotation around x and y", one => one.Add<Rotation>(turn => (turn.rotationSpeed, turn.x, turn.z) = (45, true, false)), one => Turned(one, 45, 0, 0)),
        ("Smooth rotation", one => one.Add<Rotation>(turn => (turn.rotationSpeed, turn.smooth) = (90, true)), one => Turned(one, 0, 0, 0)),
        ("SelectiveRotation", one => one.Add<SelectiveRotation>(turn => (turn.speed, turn.y) = (2, true)), one => Turned(one, 0, 120, 0)),
        ("Inactive SelectiveRotation", one => one.Add<SelectiveRotation>(turn => (turn.speed, turn.y, turn.active) = (2, true, false)), one => Turned(one, 0, 0, 0)),
        ("Worldmap", one => one.Add<Worldmap>(), one => Turned(one, 0, 3, 0)),
        ("CameraShieldMeshController", one => one.Add<CameraShieldMeshController>(), one => Turned(one, 0, 1, 0)),
        ("LocalPositionOnEnable", one => one.Add<LocalPositionOnEnable>(place => place.positionToSet = Vector3.UnitZ), one => one.LocalPosition == Vector3.UnitZ),
        ("ScaleAtAwake", one => one.Add<ScaleAtAwake>(size => size.scaleToSet = new(3)), one => one.LocalScale.X == 3),
        ("ScaleOnEnable", one => one.Add<ScaleOnEnable>(size => size.scaleToSet = new(3)), one => one.LocalScale.X == 3),
        ("DetachSceneObject", one => one.Add<DetachSceneObject>(), one => one.Parent == null && one.Position.X == 5),
        ("DeactivateOnAwake", one => one.Add<DeactivateOnAwake>(off => off.destroyAfterDisable = true), one => !one.Active && one.Get<DeactivateOnAwake>() == null),
        ("DeactivateOnStart", one => one.Add<DeactivateOnStart>(), one => !one.Active),
        ("DeactivateOnStart, on weak devices", one => one.Add<DeactivateOnStart>(off => off.leaveForPc = true), one => !one.Active),
        ("DeactivateOnStart, later", one => one.Add<DeactivateOnStart>(off => off.delay = 1.5f), one => one.Active),
        ("DestroyOnStart", one => one.Add<DestroyOnStart>(), one => !one.Exists()),
        ("OptionalObject", one => one.Add<OptionalObject>(), one => one.Active),
        ("OptionalObject of another edition", one => one.Add<OptionalObject>(made => made.onAndroid = false), one => !one.Active),
        ("PCOnlyObject", one => one.Add<PCOnlyObject>(), one => !one.Exists()),
        ("PCOnlyObject, here too", one => one.Add<PCOnlyObject>(made => made.m_onMobile = true), one => one.Exists()),
        ("OnlyForPC", one => one.Add<OnlyForPC>(made => made.PC_ExclusiveChild = new("Child", one)), one => !one.Children[0].Active),
        ("PCOnlyShadows", one => one.Add<PCOnlyShadows>(made => made.m_overrideForPC = true), one => one.Get<Light>()!.Shadows == LightShadows.Soft && one.Get<PCOnlyShadows>() == null),
        ("SoftShadowsOnPCOnly", one => one.Add<SoftShadowsOnPCOnly>(), one => one.Get<Light>()!.Shadows == LightShadows.Soft && one.Get<SoftShadowsOnPCOnly>() == null),
        ("RealtimeLightConfig", one => one.Add<RealtimeLightConfig>(), one => one.Get<Light>()!.Mode == LightMode.Vertex),
        ("CameraAspect", one => one.Add<CameraAspect>(made => made.aspect = 2), one => one.Get<Camera>()!.Aspect == 2),
    ];

    /// <summary>
    /// A quaternion and its negative are the same rotation, hence the absolute value. The limit
    /// allows about half a degree, so even the single degree of CameraShieldMeshController can be
    /// told from no turn at all.
    /// </summary>
    private static bool Turned(SceneObject one, float x, float y, float z) =>
        MathF.Abs(Quaternion.Dot(one.LocalRotation, Angles.FromEuler(x, y, z))) > 0.99999f;

    [Fact]
    public void EachDoesItsOneThing()
    {
        // Away from the origin, so that the detached object shows whether it kept its world
        // position: without a parent it must still be at x = 5.
        var parent = new SceneObject("Parent") { Position = new Vector3(5, 0, 0) };
        var made = parts.Select(part =>
        {
            var one = new SceneObject(part.Name, parent);
            // Given to every object, because several rows read or change a light or a camera; the
            // others ignore them.
            one.Add<Light>();
            one.Add<Camera>();
            part.Add(one);
            // Returned even if the component has destroyed or hidden the object, since the rows
            // check just that. ToArray below matters too: Select is lazy, and the objects must
            // exist before the second passes.
            return one;
        }).ToArray();
        Pass(1);
        // Comparing names instead of a flag makes a failure list every row that went wrong at
        // once.
        Assert.Empty(parts.Where((part, i) => !part.IsRight(made[i])).Select(part => part.Name));
    }

    [Fact]
    public void AFollowerWithABodyPushesWhatIsInItsWay()
    {
        var guide = new SceneObject("Guide");
        var pusher = new SceneObject("Pusher");
        pusher.Add<BoxCollider>();
        var body = pusher.Add<RigidBody>(made => made.IsKinematic = true);
        pusher.Add<FollowObject>(made => (made.objectToFollow, made.thisRB) = (guide, body));
        var pushed = new SceneObject("Pushed") { Position = new Vector3(1.2f, 0, 0) };
        pushed.Add<BoxCollider>();
        // Without gravity nothing but the pusher moves it; there is no floor here to hold it.
        pushed.Add<RigidBody>(made => made.UsesGravity = false);
        for (var i = 0; i < 60; i++)
        {
            // Sixty steps of 0.02 m make 1.2 m.
            guide.Position += new Vector3(0.02f, 0, 0);
            PassFrames(1);
        }
        Assert.Equal(1.2f, pusher.Position.X, Near);
        // With boxes one metre wide, a pusher at 1.2 has its front at 1.7 and the pushed middle at
        // 2.2 or beyond. A follower that was simply set in place could pass through instead.
        Assert.True(pushed.Position.X > 2.1f);
    }

    [Fact]
    public void MaterialsTakeTheValuesOfTheirDevice()
    {
        // Shared by both rounds on purpose. The second must bring metal back from 1 to 0, which
        // shows that a configuration is applied whole and leaves nothing of the one before.
        var paint = new Material();
        for (var time = 0; time < 2; time++)
        {
            var isStrong = time == 0;
            // The nested braces create no new configuration; they set single values on those the
            // entry already holds, and the rest keep their defaults.
            var painter = new SceneObject("Painter").Add<MaterialConfigurator>(made => made.allMaterialConfigurations =
                [new() { materialReference = paint, desktopConfig = { metallic = 1 }, mobileConfig = { smoothness = 0.5f } }]);
            Assert.Same(painter, MaterialConfigurator.Instance);
            painter.UpdateMaterialsNow(forceDesktop: isStrong, forceMobile: false);
            Assert.Equal(isStrong ? (1, 0) : (0, 0.5f), (paint.Metal, paint.Smoothness));
            // The update clears the shared instance, which lets the configurator of the next round
            // take its place.
            Assert.Null(MaterialConfigurator.Instance);
        }
    }
}
