namespace Velorn.Engine.Scenes;

/// <summary>Things that can be made again and again, by path. A template is the code that builds one.</summary>
public sealed class Templates(World world)
{
    private readonly Dictionary<string, Action<SceneObject>> builders = [];

    public void Add(string path, Action<SceneObject> build) => builders[path] = build;

    public bool Has(string path) => builders.ContainsKey(path);

    /// <summary>A new copy, named after the template with "(Clone)", its hooks run.</summary>
    public SceneObject Create(string path, SceneObject? parent = null)
    {
        if (!builders.TryGetValue(path, out var build))
            throw new ArgumentException($"There is no template {path}");
        var name = path[(path.LastIndexOf('/') + 1)..] + "(Clone)";
        return world.Build(() =>
        {
            var made = new SceneObject(world, name, parent);
            build(made);
            return made;
        });
    }
}
