namespace Velorn.Engine.Scenes;

/// <summary>
/// Marks types whose instances are shared, such as meshes, clips and materials. A copied component keeps the
/// reference; all other data is copied.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SharedAttribute : Attribute;
