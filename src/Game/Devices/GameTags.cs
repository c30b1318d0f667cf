namespace Velorn.Game.Devices;

/// <summary>
/// The game's tags. Some promise a component: who finds such a thing by its tag relies on it. <see cref="GameLayers"/>
/// are the other marks that things carry.
/// </summary>
public static class GameTags
{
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

    public static bool IsKnown(string tag) => promised.ContainsKey(tag);

    /// <summary>The component that the object's tag promises and that is not there; null when all is well.</summary>
    public static Type? Missing(SceneObject thing)
    {
        if (!promised.TryGetValue(thing.Tag, out var type) || type == null)
            return null;
        foreach (var component in thing.Components)
        {
            if (type.IsInstanceOfType(component))
                return null;
        }
        return type;
    }

    /// <summary>Its tag says that it can be driven, and nothing on it can.</summary>
    public static bool LacksDevice(SceneObject thing) => Missing(thing)?.IsAssignableTo(typeof(Device)) == true;
}
