using SharpGLTF.Schema2;

namespace Velorn.Engine.Rendering;

/// <summary>
/// A modelled thing read from a glTF file (.glb or .gltf): meshes, materials and the places of its parts. Read
/// it once and place it as often as needed.
/// </summary>
public sealed class Model
{
    private sealed record Part(string Name, Vector3 Position, Quaternion Rotation, Vector3 Scale, Mesh? Mesh,
        Material[] Materials, Part[] Children);

    private readonly Part[] parts;
    private readonly Dictionary<string, Material> materials = [];

    private Model(ModelRoot file, string name)
    {
        Name = name;
        var textures = new Dictionary<int, Texture>();
        var worn = file.LogicalMaterials.ToDictionary(one => one.LogicalIndex, one => Read(one, textures));
        foreach (var material in worn.Values)
            materials.TryAdd(material.Name, material);
        var plain = new Material(name);
        var meshes = file.LogicalMeshes.ToDictionary(one => one.LogicalIndex, Read);
        parts = [.. file.DefaultScene.VisualChildren.Select(ReadPart)];

        Part ReadPart(Node node)
        {
            var place = node.LocalTransform.GetDecomposed();
            var mesh = node.Mesh;
            return new Part(node.Name ?? "Part", Turn(place.Translation),
                new Quaternion(place.Rotation.X, -place.Rotation.Y, -place.Rotation.Z, place.Rotation.W), place.Scale,
                mesh == null ? null : meshes[mesh.LogicalIndex],
                mesh == null ? [] : [.. mesh.Primitives.Select(one => one.Material is { } wears ? worn[wears.LogicalIndex] : plain)],
                [.. node.VisualChildren.Select(ReadPart)]);
        }
    }

    public string Name { get; }

    /// <summary>The model's materials by name, shared by all that is placed.</summary>
    public IReadOnlyDictionary<string, Material> Materials => materials;

    public static Model Load(string path) => new(ModelRoot.Load(path), Path.GetFileNameWithoutExtension(path));

    /// <summary>Puts the model's parts below an object.</summary>
    public void Place(SceneObject parent, bool isFixed = false)
    {
        foreach (var part in parts)
            Place(part, parent, isFixed);
    }

    private static void Place(Part part, SceneObject parent, bool isFixed)
    {
        var placed = new SceneObject(part.Name, parent)
        {
            LocalPosition = part.Position,
            LocalRotation = part.Rotation,
            LocalScale = part.Scale,
        };
        if (part.Mesh != null)
            placed.Add<MeshRenderer>(shown => (shown.Mesh, shown.Materials, shown.IsFixed) = (part.Mesh, part.Materials, isFixed));
        foreach (var child in part.Children)
            Place(child, placed, isFixed);
    }

    // The file's world is right-handed and looks along z: mirrored left to right it becomes ours.
    private static Vector3 Turn(Vector3 point) => point with { X = -point.X };

    private static Mesh Read(SharpGLTF.Schema2.Mesh mesh)
    {
        var vertices = new List<MeshVertex>();
        var parts = new List<int[]>();
        foreach (var primitive in mesh.Primitives)
        {
            var first = vertices.Count;
            var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
            var normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
            var uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
            // Mirrored triangles run the other way round.
            var triangles = primitive.GetTriangleIndices().Select(corners => (corners.A, B: corners.C, C: corners.B)).ToArray();
            if (normals == null)
            {
                // Without normals the faces are meant to be flat.
                foreach (var (a, b, c) in triangles)
                {
                    var corners = (ReadOnlySpan<int>)[a, b, c];
                    var normal = Vector3.Normalize(Vector3.Cross(
                        Turn(positions[b]) - Turn(positions[a]), Turn(positions[c]) - Turn(positions[a])));
                    foreach (var corner in corners)
                        vertices.Add(new MeshVertex(Turn(positions[corner]), normal, uvs?[corner] ?? default));
                }
                parts.Add([.. Enumerable.Range(first, triangles.Length * 3)]);
                continue;
            }
            for (var i = 0; i < positions.Count; i++)
                vertices.Add(new MeshVertex(Turn(positions[i]), Turn(normals[i]), uvs?[i] ?? default));
            parts.Add([.. triangles.SelectMany(corners => (int[])[first + corners.A, first + corners.B, first + corners.C])]);
        }
        return new Mesh(mesh.Name ?? "Mesh", [.. vertices], [.. parts]);
    }

    private static Material Read(SharpGLTF.Schema2.Material source, Dictionary<int, Texture> textures)
    {
        var material = new Material(source.Name ?? "Material") { IsTwoSided = source.DoubleSided };
        if (source.Alpha == AlphaMode.BLEND)
            material.Shading = Shading.Glass;
        if (source.FindChannel("BaseColor") is { } colour)
        {
            material.Colour = AsShown(colour.Color);
            material.Texture = Picture(colour);
        }
        if (source.FindChannel("MetallicRoughness") is { } surface)
        {
            material.Metal = surface.GetFactor("MetallicFactor");
            material.Smoothness = 1 - surface.GetFactor("RoughnessFactor");
        }
        if (source.FindChannel("Normal") is { } normal)
            material.NormalMap = Picture(normal);
        if (source.FindChannel("Emissive") is { } emission)
        {
            var strength = emission.Parameters.FirstOrDefault(one => one.Name == "EmissiveStrength")?.Value is float set ? set : 1f;
            material.Emission = AsShown(emission.Color) * strength;
            material.EmissionMap = Picture(emission);
        }
        return material;

        Texture? Picture(MaterialChannel channel)
        {
            if (channel.Texture?.PrimaryImage is not { } image)
                return null;
            if (textures.TryGetValue(image.LogicalIndex, out var known))
                return known;
            using var content = image.Content.Open();
            return textures[image.LogicalIndex] = Texture.Load(content, image.Name ?? material.Name);
        }
    }

    // Colour factors in the file are amounts of light, ours are as a screen shows them.
    private static Colour AsShown(Vector4 light) =>
        new(MathF.Sqrt(light.X), MathF.Sqrt(light.Y), MathF.Sqrt(light.Z), light.W);
}
