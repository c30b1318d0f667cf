namespace Velorn.Engine.Scenes;

/// <summary>
/// An asset (a mesh, a clip, a material) or another thing that exists once for all who use it. A copied
/// component uses the same one; of all other data that it holds it gets its own.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SharedAttribute : Attribute;
