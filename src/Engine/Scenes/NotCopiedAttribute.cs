namespace Velorn.Engine.Scenes;

/// <summary>
/// For fields that belong to a single component, such as handles or indices: a copy of the object starts
/// with the field's initial value.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotCopiedAttribute : Attribute;
