using System.Text;
using System.Text.Json;

namespace Velorn.Game.Foundation;

/// <summary>Reads JSON into plain values.</summary>
public static partial class JSONUtility
{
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
