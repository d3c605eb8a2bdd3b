using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Gemtide.Engine;

/// <summary>
/// Reads and writes records as JSON. When reading, a key matches the member of exactly that name, or else one that differs only in upper
/// and lower case.
/// </summary>
public static class Json
{
    static readonly ReflectedContracts Contracts = new();
    static readonly JsonSerializer Writer = new() { ContractResolver = Contracts, DateTimeZoneHandling = DateTimeZoneHandling.Utc };

    static readonly JsonSerializer Reader = new()
    {
        ContractResolver = Contracts,
        MaxDepth = 128,
        CheckAdditionalContent = true,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
        DateParseHandling = DateParseHandling.None,
        DateTimeZoneHandling = DateTimeZoneHandling.Utc,
        // A null counts as a missing key. A member's default list or record is replaced, not filled, because other objects may share it.
        NullValueHandling = NullValueHandling.Ignore,
        ObjectCreationHandling = ObjectCreationHandling.Replace,
    };

    /// <summary>Throws if the text isn't one JSON value that fits <typeparamref name="T"/>.</summary>
    public static T Read<T>(string text)
    {
        using var reader = new JsonTextReader(new StringReader(text));
        return Reader.Deserialize<T>(reader) ?? throw new JsonSerializationException($"The text holds no {typeof(T).Name}.");
    }

    public static string Write(object? value)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        Writer.Serialize(text, value);
        return text.ToString();
    }

    /// <summary>Uses reflection. By default, code would be compiled for every member, which takes more time than it saves.</summary>
    sealed class ReflectedContracts : DefaultContractResolver
    {
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => new ReflectionValueProvider(member);
    }
}
