namespace Velorn.Engine.Rendering;

/// <summary>Shows a mesh at its object's place.</summary>
public sealed class MeshRenderer : Component
{
    /// <summary>Where the stage keeps this renderer.</summary>
    [NotCopied] internal int Slot = -1;

    /// <summary>The last round in which a camera saw it.</summary>
    [NotCopied] internal int SeenAt;

    /// <summary>Its box in this frame.</summary>
    [NotCopied] internal Bounds LastBounds;

    /// <summary>Its place in this frame.</summary>
    [NotCopied] internal Matrix4x4 LastPlace;

    /// <summary>The last round of looks in which it had moved.</summary>
    [NotCopied] internal int MovedAt;

    [NotCopied] private Mesh? lastMesh;
    [NotCopied] private Material? own;

    private Material[] materials = [];

    public Mesh? Mesh { get; set; }

    /// <summary>
    /// One for each part of the mesh; the last one also dresses the parts that have none. They are shared with
    /// other renderers. Replace the list as a whole.
    /// </summary>
    public IReadOnlyList<Material> Materials
    {
        get => materials;
        set => materials = [.. value];
    }

    /// <summary>The first of the materials.</summary>
    public Material? Material
    {
        get => materials.Length == 0 ? null : materials[0];
        set => materials = value == null ? [] : [value];
    }

    /// <summary>
    /// Never moves: walls, floors, fixed furniture. Light from fixed lamps is worked out once for it, with soft
    /// shadows and light thrown back by other surfaces, so this is what makes a room look good. It may be
    /// switched on and off.
    /// </summary>
    public bool IsFixed { get; set; }

    /// <summary>
    /// Moves in the air, to be looked at only: so far to the side for each metre from where it is held. 0.05 is a plant,
    /// 0.01 a lamp on a long rod.
    /// </summary>
    public float Sway { get; set; }

    /// <summary>How far above its object's place it is held: 0 for a plant on the ground.</summary>
    public float SwayRoot { get; set; }

    /// <summary>A flag, held at its x axis' beginning: waves run along that axis, so far to both sides at one metre.</summary>
    public float Flutter { get; set; }

    public bool CastsShadows { get; set; } = true;

    /// <summary>
    /// What is hidden for good once this is shown, in the same place: a room that turns into another one. Neither stands in
    /// the other's light.
    /// </summary>
    public SceneObject[]? Replaces { get; set; }

    /// <summary>The box around it in the world.</summary>
    public Bounds Bounds =>
        Mesh?.Bounds.Transformed(Object.WorldMatrix) ?? Bounds.Around(Object.Position, Vector3.Zero);

    /// <summary>Whether any camera saw it in the last frame.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>Raised with true when a first camera sees it, with false when no camera does any more.</summary>
    public event Action<bool>? VisibilityChanged;

    /// <summary>The first material as this renderer's own copy, made when first asked for.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (own != null && ReferenceEquals(own, Material))
                return own;
            own = (Material ?? new Material()).Copy();
            if (materials.Length == 0)
                materials = [own];
            else
                materials = [own, .. materials[1..]];
            return own;
        }
    }

    internal Material? MaterialOf(int part) =>
        materials.Length == 0 ? null : materials[Math.Min(part, materials.Length - 1)];

    internal void TellVisibility(bool visible)
    {
        IsVisible = visible;
        VisibilityChanged?.Invoke(visible);
    }

    internal void UpdateBounds(int round)
    {
        var place = Object.WorldMatrix;
        if (ReferenceEquals(Mesh, lastMesh) && place == LastPlace)
            return;
        (lastMesh, LastPlace, MovedAt) = (Mesh, place, round);
        LastBounds = Bounds;
    }

    protected internal override void OnEnable() => World.Stage.Add(this);

    protected internal override void OnDisable()
    {
        World.Stage.Remove(this);
        if (IsVisible)
            TellVisibility(false);
    }
}
