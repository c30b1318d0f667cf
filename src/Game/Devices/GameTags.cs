/*
 * Maps each tag to the component type its object must carry, and checks objects against that
 * table. Missing does the lookup and the search; LacksDevice narrows its answer to types derived
 * from Device.
 */
namespace Velorn.Game.Devices;

/// <summary>
/// The game's tags. Some require a component, which code that finds objects by tag relies on. See also
/// <see cref="GameLayers"/>.
/// </summary>
public static partial class GameTags
{
    /// <summary>
    /// Null marks a tag that is known but requires nothing. Keys are case-sensitive, and a tag
    /// entered twice would silently keep only the later type.
    /// </summary>
    private static readonly Dictionary<string, Type?> promised = new()
    {
        ["Untagged"] = null,

        ["Player"] = typeof(Controls),
        ["PlayerGun"] = typeof(GunController),

        ["Interrupteur"] = typeof(InterrupteurController),
        ["Bloc"] = typeof(BlocScript),
        ["Porte"] = typeof(PorteScript),
        ["Laser"] = typeof(KineEventTarget),
        ["LightMirror"] = typeof(LightMirrorController),
        ["Scie"] = typeof(ScieScript),
        ["Lift"] = typeof(MovingPlatformController),
        ["MovingPlatform"] = typeof(MovingPlatformController),
        ["Smasher"] = null,
        ["PushPlayer"] = null,
        ["MovePlayer"] = typeof(MovePlayer),
        ["Bridge"] = typeof(BridgeController),
        ["Teleporter"] = typeof(TeleporterController),
        ["Keycode"] = typeof(KeycodeController),
        ["Timer"] = typeof(TimerScript),
        ["PowerCoreSlot"] = typeof(PowerCoreController),
        ["AutoPath"] = null,
        ["Destructible"] = null,

        ["Trigger"] = typeof(TriggerScript),
        ["Checkpoint"] = typeof(CheckpointController),
        ["DialogTrigger"] = typeof(DialogController),
        ["Kinematic"] = typeof(KineScript),
        ["Objective"] = null,
        ["ObjectiveMarker"] = null,
        ["Tutorial"] = null,
        ["FloorType"] = typeof(FloorTypeController),
        ["GrassTile"] = null,
        ["SlopeJumpBoost"] = null,

        ["Gun"] = null,
        ["JetPack"] = typeof(JetPack),
        ["Health"] = typeof(Health),
        ["HealArea"] = typeof(HealArea),
        ["AmmoPack"] = typeof(Ammo),
        ["ColorPack"] = typeof(ColorPack),
        ["SecretPumpkin"] = typeof(SecretPumpkin),
        ["SecretSanta"] = typeof(SecretSanta),
        ["Pumpkin"] = typeof(BoucingPumpkin),
        ["AutoAim"] = null,
    };

    /// <summary>The component that the object's tag requires but that is missing, or null.</summary>
    public static Type? Missing(SceneObject thing)
    {
        // An unknown tag and a tag without a requirement give the same answer: nothing is missing.
        if (!promised.TryGetValue(thing.Tag, out var type) || type == null)
            return null;
        foreach (var component in thing.Components)
        {
            // Derived types count too. An object tagged "Laser" passes with any KineEventTarget,
            // for example a FlameTrapController.
            if (type.IsInstanceOfType(component))
                return null;
        }
        return type;
    }

    /// <summary>The tag requires a device, but there is none.</summary>
    public static bool LacksDevice(SceneObject thing) => Missing(thing)?.IsAssignableTo(typeof(Device)) == true;
}
