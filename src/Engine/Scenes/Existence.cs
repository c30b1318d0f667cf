using System.Diagnostics.CodeAnalysis;

namespace Velorn.Engine.Scenes;

/// <summary>References to destroyed objects are not null, so ask whether they still exist.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this SceneObject? thing) => thing is { IsGone: false };

    public static bool Exists([NotNullWhen(true)] this Component? thing) => thing is { IsGone: false };
}
