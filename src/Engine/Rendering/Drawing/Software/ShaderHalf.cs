using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What shader programs do with corners, or with pixels. To the device it is a program too.</summary>
internal sealed class ShaderHalf : ShaderProgram
{
    public ShaderHalf(GL gl, ShaderType type, string text, string file)
        : base(gl, gl.CreateProgram())
    {
        gl.ProgramParameter(Handle, ProgramParameterPName.Separable, 1);
        Begin((type, text, file));
        Finish();
        foreach (var (name, unit) in Units.ByName)
            gl.ProgramUniform1(Handle, PlaceOf(name), unit);
    }

    /// <summary>The number of programs that it is a part of.</summary>
    public int Programs { get; set; }
}
