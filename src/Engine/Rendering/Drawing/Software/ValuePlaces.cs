using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Where shaders for pixels find some of their values in a texture. To software drawing, one number of a uniform is as much work as
/// four numbers of a texture, for each pixel anew, and there are dozens of them.
/// </summary>
internal sealed class ValuePlaces
{
    private readonly string texture, first;
    private readonly Dictionary<string, (int Pixel, string Part)> places;
    private readonly Regex declarations, uses;

    /// <param name="texture">The name by which the shaders know it.</param>
    /// <param name="first">The name of the pixel from which they count, if it is not the texture's first.</param>
    /// <param name="places">
    /// In which of the texture's pixels each value is, and in what part of it. A matrix takes four pixels. A row without any part is looked
    /// up where it is used: in loops.
    /// </param>
    public ValuePlaces(string texture, string first, Dictionary<string, (int Pixel, string Part)> places)
    {
        (this.texture, this.first, this.places) = (texture, first, places);
        declarations = new Regex($@"uniform (\w+) ({string.Join('|', places.Keys)})(?:\[(\d+)\])?;");
        uses = new Regex($@"\b({string.Join('|', places.Keys.Where(name => places[name].Part == "").DefaultIfEmpty("-"))})\[([^\]]+)\]");
    }

    /// <summary>
    /// Changes a shader's text: these values are no uniforms there, but read from the texture before all else. In between, software
    /// drawing would have to put aside what it is working on for each of them.
    /// </summary>
    public string Fetched(string text) => $"uniform samplerBuffer {texture};\n{(first == "" ? "" : $"uniform int {first};\n")}"
        + uses.Replace(declarations.Replace(text, Declare), use => Fetch($"{places[use.Groups[1].Value].Pixel} + {use.Groups[2].Value}"));

    private string Declare(Match declaration)
    {
        var (type, name, count) = (declaration.Groups[1].Value, declaration.Groups[2].Value, declaration.Groups[3].Value);
        var (pixel, part) = places[name];
        return part == "" ? ""
            : type == "mat4" ? $"mat4 {name} = mat4({Pixels(4)});"
            : count != "" ? $"{type} {name}[{count}] = {type}[]({Pixels(int.Parse(count))});"
            : $"{type} {name} = {Fetch($"{pixel}")}.{part};";

        string Pixels(int number) => string.Join(", ", Enumerable.Range(pixel, number).Select(one => Fetch($"{one}")));
    }

    /// <returns>Whether the value has a place there.</returns>
    public bool Put(string name, ReadOnlySpan<float> numbers, Span<Vector4> pixels)
    {
        if (!places.TryGetValue(name, out var place))
            return false;
        numbers.CopyTo(MemoryMarshal.Cast<Vector4, float>(pixels[place.Pixel..])["xyzw".IndexOf(place.Part, StringComparison.Ordinal)..]);
        return true;
    }

    private string Fetch(string pixel) => $"texelFetch({texture}, {(first == "" ? "" : $"{first} + ")}{pixel})";
}
