namespace Velorn.Engine.Rendering.Drawing;

/// <summary>Takes the values that shaders ask for by name. Names that nobody asks for are ignored.</summary>
internal interface IShaderValues
{
    void Set(string name, int value);

    void Set(string name, float value);

    void Set(string name, Vector2 value);

    void Set(string name, Vector3 value);

    void Set(string name, Vector4 value);

    void Set(string name, ReadOnlySpan<Vector4> values);

    void Set(string name, in Matrix4x4 value);
}
