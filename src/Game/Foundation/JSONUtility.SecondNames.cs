using System.Text.Json;
using System.Text;

namespace Velorn.Game.Foundation;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public static partial class JSONUtility
{
    /// <summary>
    /// The first value of the text: a dictionary, a list, a string, a long or a double, a bool, or null. What is
    /// no JSON gives null too, and an error in the log.
    /// </summary>
    public static object? FromJSON(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
            using var document = JsonDocument.ParseValue(ref reader);
            return ToValue(document.RootElement);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            Log.Error("Malformed JSON: " + error.Message);
            return null;
        }
    }
}
