namespace Velorn.Game.Editor;

/// <summary>On every object placed in the editor, and on the preview for placing.</summary>
public sealed class Placed : Component
{
    /// <summary>In metres. Smaller things are as easy to hit with the pointer as if they had this size.</summary>
    private const float EasilyHit = 0.5f;

    /// <summary>The layer of the space that must be free around a thing.</summary>
    public static readonly int RoomLayer = Layers.Define("EditorRoom");

    private readonly List<Component> hidden = [];
    private SceneObject body = null!;
    private BoxCollider? room;

    /// <summary>What the pointer hits.</summary>
    private Collider[] touched = [];

    public Placeable Kind { get; private set; } = null!;

    /// <summary>Its data for the level file. Null for the preview.</summary>
    public LevelEditorController.EditorObjectInfo? Info { get; set; }

    public Component? Device => Kind.Device?.Find(Object);

    /// <summary>Its orientation.</summary>
    public Quaternion Facing => body.Rotation;

    /// <summary>For things that can be turned: whether it lies along z or x.</summary>
    public bool GoesAlongZ => MathF.Abs(Vector3.Transform(Vector3.UnitZ, Facing).Z) > 0.5f;

    /// <summary>Hides it from view and pointer, but unlike deactivating keeps its device running.</summary>
    public bool IsShown
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!value)
                hidden.AddRange(Visible().Where(part => part.Enabled));
            foreach (var part in hidden.Where(part => part.Exists()))
                part.Enabled = value;
            if (value)
                hidden.Clear();
        }
    } = true;

    /// <summary>The size of its bounding box in the world.</summary>
    public Vector3 WorldSize => Bounds.Around(Vector3.Zero, Kind.Size / 2).Transformed(Matrix4x4.CreateFromQuaternion(Facing)).Size;

    private IEnumerable<Component> Visible()
    {
        if (room != null)
            yield return room;
        foreach (var collider in touched)
            yield return collider;
        foreach (var part in Object.GetAllInChildren<Component>(includeInactive: true))
        {
            if (part is MeshRenderer or LineRenderer or Light)
                yield return part;
        }
    }

    /// <summary>Stores the device's settings after one was changed. A setting may change others.</summary>
    internal void KeepSettings()
    {
        if (Info == null || Device is not { } part)
            return;
        foreach (var setting in Kind.Device!.Settings)
            Info.settings[setting.Key] = setting.Get(part);
    }

    internal void Prepare(Placeable kind, SceneObject made, bool isPreview)
    {
        (Kind, body) = (kind, made);
        Collider[] own = [.. made.GetAllInChildren<Collider>(includeInactive: true).Where(collider => isPreview || !collider.IsTrigger)];
        foreach (var weight in made.GetAllInChildren<RigidBody>(includeInactive: true))
            weight.IsKinematic = true;
        if (isPreview)
        {
            foreach (var collider in own)
                collider.Enabled = false;
            // Baked light is only for objects that don't move.
            foreach (var part in made.GetAllInChildren<MeshRenderer>(includeInactive: true))
                part.IsFixed = false;
            foreach (var light in made.GetAllInChildren<Light>(includeInactive: true))
                light.IsFixed = false;
            return;
        }
        room = new SceneObject("Room", made) { Layer = RoomLayer }.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (kind.Room, true));
        if (kind.IsTouchedAsBuilt)
        {
            touched = own;
            Object.Add<DisableBoxColliderInGame>(swap => swap.collidersToDisable = [room]);
            return;
        }
        var touch = made.Add<BoxCollider>(box => box.Size = Vector3.Max(kind.Size, new Vector3(kind.IsSmall ? EasilyHit : 0)));
        touched = [touch];
        Object.Add<DisableBoxColliderInGame>(swap => (swap.collidersToDisable, swap.collidersToEnable) = ([room, touch], own)).Swap(goingInGame: false);
    }
}
