/*
 * Carries the name that Singleton reads by reflection when it finds no instance and has to create
 * one.
 */
namespace Velorn.Game.Foundation;

/// <summary>Names the template of a <see cref="Singleton{T}"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TemplateAttribute(string name, bool persistent) : Attribute
{
    public TemplateAttribute(string name) : this(name, false) { }

    public string Name { get; } = name;

    public bool Persistent { get; } = persistent;
}
