namespace Velorn.Engine.Scenes;

/// <summary>
/// Plain data that belongs to the component holding it. A copied component gets its own, with references
/// into the copied tree turned to the copy; other classes (materials, clips) are shared.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class OwnedDataAttribute : Attribute;
