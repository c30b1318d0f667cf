/*
 * Writes a tiny glTF file with one triangle, loads it, places it below a root object and checks
 * what arrives. The values show how the file's axes and material numbers are turned into the
 * engine's own.
 */
using System.Runtime.InteropServices;

namespace Velorn.Engine.Tests.Rendering;

public sealed class ModelTests
{
    [Fact]
    public void A_model_keeps_its_shape_places_and_materials_in_our_world()
    {
        // One triangle on the file's left-hand side, seen from the front.
        float[] corners = [1, 0, 0, 2, 0, 0, 1, 1, 0];
        // Nine floats of 4 bytes make the 36 bytes that the buffer and its view declare; the three
        // must change together.
        var bytes = Convert.ToBase64String(MemoryMarshal.AsBytes<float>(corners));
        var path = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.gltf");
        File.WriteAllText(path, $$"""
            {
              "asset": { "version": "2.0" }, "scene": 0, "scenes": [ { "nodes": [ 0 ] } ],
              "nodes": [ { "name": "Flag", "mesh": 0, "translation": [ 5, 0, 0 ] } ],
              "meshes": [ { "primitives": [ { "attributes": { "POSITION": 0 }, "material": 0 } ] } ],
              "materials": [ { "name": "Cloth", "pbrMetallicRoughness": { "baseColorFactor": [ 0.25, 0, 0, 1 ], "roughnessFactor": 0.75, "metallicFactor": 0 } } ],
              "accessors": [ { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3", "min": [ 1, 0, 0 ], "max": [ 2, 1, 0 ] } ],
              "bufferViews": [ { "buffer": 0, "byteLength": 36 } ],
              "buffers": [ { "byteLength": 36, "uri": "data:application/octet-stream;base64,{{bytes}}" } ]
            }
            """);
        try
        {
            using var world = new World();
            var root = new SceneObject("Root");
            Model.Load(path).Place(root);
            var flag = root.FindChild("Flag")!;
            var shown = flag.Get<MeshRenderer>()!;
            Assert.Equal(new Vector3(-5, 0, 0), flag.Position);
            // The x axis is mirrored, so the corners from 1 to 2 end up from -2 to -1, just as the
            // place 5 became -5.
            Assert.Equal(new Bounds(new Vector3(-2, 0, 0), new Vector3(-1, 1, 0)), shown.Mesh!.Bounds);
            // The file's front looks along z; so does ours.
            Assert.Equal(Vector3.UnitZ, shown.Mesh.Vertices[0].Normal);
            // Colour is stored as the square root of the file's linear value, 0.25 becoming 0.5,
            // and smoothness is 1 - 0.75.
            Assert.Equal(("Cloth", new Colour(0.5f, 0, 0), 0.25f, 0f),
                (shown.Material!.Name, shown.Material.Colour, shown.Material.Smoothness, shown.Material.Metal));
        }
        finally
        {
            File.Delete(path);
        }
    }
}
