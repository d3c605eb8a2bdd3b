using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>
/// Reads the designers' files, which hold the features' numbers, such as prices. A file can also have the keys "design" and "user". Their
/// values are sent to the client, together with those of design.json and user.json.
/// </summary>
public sealed class ContentFiles(string folder, Action<string, JsonObject>? edit = null)
{
    const string DesignKey = "design";
    const string UserKey = "user";

    static readonly JsonDocumentOptions Syntax = new() { CommentHandling = JsonCommentHandling.Skip, AllowDuplicateProperties = false };
    static readonly JsonSerializerOptions Format = new()
    {
        TypeInfoResolver = NumbersJson.Default,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    internal string Folder => folder;

    /// <summary>The objects that have been read so far, each with the name of its file.</summary>
    internal List<(string File, object Numbers)> Loaded { get; } = [];

    /// <summary>Reads server/NAME.json. Throws if the file has an unknown key, or lacks a key that has no default value.</summary>
    public T Numbers<T>(string name) => Read<T>($"server/{name}.json");

    internal T Read<T>(string file)
    {
        var json = Parse(file);
        json.Remove(DesignKey);
        json.Remove(UserKey);
        if (NumbersJson.Default.GetTypeInfo(typeof(T)) is null)
            throw new InvalidDataException(
                $"../src/server/config/ContentFiles.cs: {nameof(NumbersJson)} needs [JsonSerializable(typeof({typeof(T).Name}))].");
        try
        {
            var numbers = json.Deserialize<T>(Format)!;
            Loaded.Add((file, numbers));
            return numbers;
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{file}: {fault.Path?.TrimStart('$', '.')}: {fault.Message.Split(" Path: ")[0]}", fault);
        }
    }

    internal JsonObject Design() => Merged(DesignKey);

    internal JsonObject User() => Merged(UserKey);

    static void Merge(JsonObject whole, JsonObject part)
    {
        foreach (var (key, value) in part)
        {
            if (whole[key] is JsonObject inner && value is JsonObject innerPart)
                Merge(inner, innerPart);
            else if (whole[key] is JsonArray list && value is JsonArray more)
                whole[key] = Wire.List(list.Concat(more), item => item?.DeepClone());
            else
                whole[key] = value?.DeepClone();
        }
    }

    JsonObject Merged(string key)
    {
        var whole = Parse($"server/{key}.json");
        foreach (var path in Directory.GetFiles(Path.Combine(folder, "server"), "*.json").Order(StringComparer.Ordinal))
        {
            if (Parse($"server/{Path.GetFileName(path)}")[key] is JsonObject part)
                Merge(whole, part);
        }
        return whole;
    }

    JsonObject Parse(string file)
    {
        try
        {
            var json = JsonNode.Parse(File.ReadAllText(Path.Combine(folder, file)), null, Syntax) as JsonObject
                ?? throw new JsonException("The file holds no object.");
            edit?.Invoke(Path.GetFileNameWithoutExtension(file), json);
            return json;
        }
        catch (Exception fault) when (fault is JsonException or FileNotFoundException)
        {
            throw new InvalidDataException($"{file}: {fault.Message}", fault);
        }
    }
}

/// <summary>
/// The types into which the content files are read. The compiler generates the code for reading each type, because reflection would delay
/// each start by 0.3 seconds.
/// </summary>
[JsonSerializable(typeof(AccountNumbers))]
[JsonSerializable(typeof(AlbumNumbers))]
[JsonSerializable(typeof(BoardRules))]
[JsonSerializable(typeof(BoostNumbers))]
[JsonSerializable(typeof(CastNumbers))]
[JsonSerializable(typeof(CatalogueNumbers))]
[JsonSerializable(typeof(ChallengeNumbers))]
[JsonSerializable(typeof(CouponNumbers))]
[JsonSerializable(typeof(DigNumbers))]
[JsonSerializable(typeof(EndlessNumbers))]
[JsonSerializable(typeof(FriendsNumbers))]
[JsonSerializable(typeof(GameTuning))]
[JsonSerializable(typeof(InvitationNumbers))]
[JsonSerializable(typeof(MissionNumbers))]
[JsonSerializable(typeof(PartyNumbers))]
[JsonSerializable(typeof(PromoNumbers))]
[JsonSerializable(typeof(RaidNumbers))]
[JsonSerializable(typeof(SalesNumbers))]
[JsonSerializable(typeof(StoreNumbers))]
[JsonSerializable(typeof(TournamentNumbers))]
[JsonSerializable(typeof(TreatNumbers))]
[JsonSerializable(typeof(TutorialNumbers))]
[JsonSerializable(typeof(VillageNumbers))]
[JsonSerializable(typeof(WakeUpNumbers))]
[JsonSerializable(typeof(WheelNumbers))]
sealed partial class NumbersJson : JsonSerializerContext;
