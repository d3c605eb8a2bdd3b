using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>The JSON of a request. A field that is missing, or isn't of the type asked for, reads as null or as an empty list.</summary>
public readonly struct Fields(JsonElement json)
{
    public bool IsObject => json.ValueKind == JsonValueKind.Object;
    public string? Text => json.ValueKind == JsonValueKind.String ? json.GetString() : null;
    public long? Long => json.ValueKind == JsonValueKind.Number && json.TryGetInt64(out var number) ? number : null;
    public int? Int => json.ValueKind == JsonValueKind.Number && json.TryGetInt32(out var number) ? number : null;
    public bool? Bool => json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : null;
    public Fields[] Items => json.ValueKind == JsonValueKind.Array ? [.. json.EnumerateArray().Select(item => new Fields(item))] : [];

    public Fields this[string key] => IsObject && json.TryGetProperty(key, out var value) ? new Fields(value) : default;

    /// <summary>Returns null if the bytes aren't JSON, or hold text that isn't valid Unicode.</summary>
    public static Fields? Parse(ReadOnlySpan<byte> utf8)
    {
        try
        {
            // Reads all texts once. The parser checks a text only when it is read, so an invalid text would otherwise fail only in the
            // middle of a command.
            for (var reader = new Utf8JsonReader(utf8); reader.Read();)
            {
                if (reader.TokenType is JsonTokenType.String or JsonTokenType.PropertyName)
                    reader.GetString();
            }
            return new Fields(JsonElement.Parse(utf8));
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>Returns null unless the body is a JSON object.</summary>
    public static async Task<Fields?> ReadBodyAsync(HttpContext http)
    {
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body, http.RequestAborted);
        return Parse(body.ToArray()) is { IsObject: true } fields ? fields : null;
    }

    public override string ToString() => json.ToString();
}
