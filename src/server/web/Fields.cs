using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>A request's JSON, read forgivingly: whatever is missing or of another type reads as nothing.</summary>
internal readonly struct Fields(JsonElement json)
{
    public bool IsObject => json.ValueKind == JsonValueKind.Object;
    public string? Text => json.ValueKind == JsonValueKind.String ? json.GetString() : null;
    public long? Long => json.ValueKind == JsonValueKind.Number && json.TryGetInt64(out var number) ? number : null;
    public int? Int => json.ValueKind == JsonValueKind.Number && json.TryGetInt32(out var number) ? number : null;
    public Fields[] Items => json.ValueKind == JsonValueKind.Array ? [.. json.EnumerateArray().Select(item => new Fields(item))] : [];

    public Fields this[string key] => IsObject && json.TryGetProperty(key, out var value) ? new Fields(value) : default;

    /// <summary>Nothing when the bytes are no JSON.</summary>
    public static Fields? Parse(ReadOnlySpan<byte> utf8)
    {
        try
        {
            return new Fields(JsonElement.Parse(utf8));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public override string ToString() => json.ToString();
}

/// <summary>A well-formed request that is not allowed. The client is told why, and the player stays as he was.</summary>
internal sealed class Refusal(string reason) : Exception(reason)
{
    public string ToAnswer() => new JsonObject { ["error"] = Message }.ToJsonString();
}
