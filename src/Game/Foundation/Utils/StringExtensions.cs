/*
 * Swaps single characters and converts text to and from Base64 by way of UTF-8 bytes.
 */
using System.Text;

namespace Velorn.Game.Foundation;

/// <summary>Text helpers.</summary>
public static class StringExtensions
{
    /// <summary>
    /// Strings cannot change, so a copy is edited; an index outside the text throws.
    /// </summary>
    public static string ReplaceAt(this string input, int index, char newChar)
    {
        var characters = input.ToCharArray();
        characters[index] = newChar;
        return new string(characters);
    }

    public static string FromBase64(this string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    public static string ToBase64(this string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
}
