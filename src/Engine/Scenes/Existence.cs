using System.Diagnostics.CodeAnalysis;

namespace Velorn.Engine.Scenes;

/// <summary>Gone is not null: references to destroyed objects stay, and are asked whether they still exist.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this SceneObject? thing) => thing is { IsGone: false };

    public static bool Exists([NotNullWhen(true)] this Component? thing) => thing is { IsGone: false };
}
