/*
 * Joins a vertex and a fragment half in a program pipeline, taking each from a dictionary that
 * other programs use too. Find looks a half up by its final text or makes it, and counts its
 * users; Dispose counts down and deletes a half with its last user. Uniform values live in the
 * halves, not in the pipeline, so what one program sets is also seen by others that share the
 * half.
 */
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// A shader program whose halves belong to others too. Software drawing keeps two megabytes for each program's pixels, and many
/// programs only differ in what they do with corners.
/// </summary>
internal sealed unsafe class HalvedProgram : ShaderProgram
{
    private readonly Dictionary<string, ShaderHalf> shared;
    private readonly (string Text, ShaderHalf Half)[] halves;

    /// <param name="shared">The halves of all programs, by their texts.</param>
    public HalvedProgram(GL gl, Dictionary<string, ShaderHalf> shared, string vertexFile, string fragmentFile, string switches)
        : base(gl, gl.GenProgramPipeline())
    {
        // Find reads this field, so it must be set before the halves are looked up.
        this.shared = shared;
        halves = [Find(ShaderType.VertexShader, vertexFile, switches), Find(ShaderType.FragmentShader, fragmentFile, switches)];
        gl.UseProgramStages(Handle, UseProgramStageMask.VertexShaderBit, halves[0].Half.Handle);
        gl.UseProgramStages(Handle, UseProgramStageMask.FragmentShaderBit, halves[1].Half.Handle);
    }

    public override void Use()
    {
        // A whole program would go before it.
        Gl.UseProgram(0);
        Gl.BindProgramPipeline(Handle);
    }

    public override void Set(string name, int value)
    {
        // Each half has its own uniforms, and a name may occur in either or both, so both are set.
        foreach (var (_, half) in halves)
            Gl.ProgramUniform1(half.Handle, half.PlaceOf(name), value);
    }

    public override void Set(string name, float value)
    {
        foreach (var (_, half) in halves)
            Gl.ProgramUniform1(half.Handle, half.PlaceOf(name), value);
    }

    public override void Set(string name, Vector2 value)
    {
        foreach (var (_, half) in halves)
            Gl.ProgramUniform2(half.Handle, half.PlaceOf(name), value.X, value.Y);
    }

    public override void Set(string name, Vector3 value)
    {
        foreach (var (_, half) in halves)
            Gl.ProgramUniform3(half.Handle, half.PlaceOf(name), value.X, value.Y, value.Z);
    }

    public override void Set(string name, Vector4 value)
    {
        foreach (var (_, half) in halves)
            Gl.ProgramUniform4(half.Handle, half.PlaceOf(name), value.X, value.Y, value.Z, value.W);
    }

    public override void Set(string name, ReadOnlySpan<Vector4> values)
    {
        // The values lie in memory as successive floats, four to a vector, so the count passed is
        // that of vectors.
        fixed (Vector4* first = values)
        {
            foreach (var (_, half) in halves)
                Gl.ProgramUniform4(half.Handle, half.PlaceOf(name), (uint)values.Length, (float*)first);
        }
    }

    public override void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* first = &value)
        {
            // Not transposed: the rows of Matrix4x4 arrive as the shader's columns, which turns
            // row vectors times matrix into matrix times column vector.
            foreach (var (_, half) in halves)
                Gl.ProgramUniformMatrix4(half.Handle, half.PlaceOf(name), 1, false, (float*)first);
        }
    }

    public override void Dispose()
    {
        Gl.DeleteProgramPipeline(Handle);
        foreach (var (text, half) in halves)
        {
            // Call Dispose once for each program, as every call takes one user away from both
            // halves.
            if (--half.Programs > 0)
                continue;
            // Leaves the dictionary too, or a later Find would return a deleted half.
            shared.Remove(text);
            half.Dispose();
        }
    }

    /// <summary>
    /// Drops switches whose names don't occur in the file, so that programs differing only in those
    /// share a half. With "A B" and a fragment file that mentions only B, the text is made with "B"
    /// alone, the same as for a program that asked for just "B".
    /// </summary>
    private (string Text, ShaderHalf Half) Find(ShaderType type, string file, string switches)
    {
        // Without the switches that this half doesn't ask for.
        var text = TextOf(type, file, string.Join(' ', switches.Split(' ').Where(TextOf(type, file, "").Contains)), isShared: type == ShaderType.FragmentShader);
        if (!shared.TryGetValue(text, out var half))
            shared[text] = half = new ShaderHalf(Gl, type, text, file);
        half.Programs++;
        return (text, half);
    }
}
