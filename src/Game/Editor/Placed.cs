namespace Velorn.Game.Editor;

/// <summary>On every object placed in the editor, and on the preview for placing.</summary>
public sealed class Placed : Component
{
    private readonly List<Component> hidden = [];
    private SceneObject body = null!;
    private BoxCollider? room;

    public Placeable Kind { get; private set; } = null!;

    /// <summary>Its data for the level file. Null for the preview.</summary>
    public LevelEditorController.EditorObjectInfo? Info { get; set; }

    public Component? Device => Kind.Device?.Find(Object);

    /// <summary>Its orientation.</summary>
    public Quaternion Facing => body.Rotation;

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
        foreach (var part in Object.GetAllInChildren<Component>(includeInactive: true))
        {
            if (part is MeshRenderer or LineRenderer or Light)
                yield return part;
        }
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
        room = made.Add<BoxCollider>(box => box.Size = kind.Room);
        Object.Add<DisableBoxColliderInGame>(swap => (swap.collidersToDisable, swap.collidersToEnable) = ([room], own)).Swap(goingInGame: false);
    }
}
