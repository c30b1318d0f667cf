using System.Text;
using System.Text.Json;

namespace Velorn.Game.Foundation;

/// <summary>Reads JSON into plain values.</summary>
public static class JSONUtility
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

    private static object? ToValue(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => ToDictionary(element),
        JsonValueKind.Array => element.EnumerateArray().Select(ToValue).ToList(),
        JsonValueKind.String => element.GetString(),
        JsonValueKind.Number => element.TryGetInt64(out var whole) ? (object)whole : element.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    private static Dictionary<string, object?> ToDictionary(JsonElement element)
    {
        var table = new Dictionary<string, object?>();
        foreach (var member in element.EnumerateObject())
            table[member.Name] = ToValue(member.Value);
        return table;
    }
}
