namespace Velorn.Engine.Scenes;

/// <summary>
/// A field that belongs to one component alone (a handle, a place in a list): a copy of the object starts
/// with the field's initial value.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotCopiedAttribute : Attribute;
