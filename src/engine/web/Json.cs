using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Gemtide.Engine;

/// <summary>Records to and from JSON by member name: the exact name first, then any case.</summary>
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
        // A null counts as a missing key, and what a record shares with others is never filled in place.
        NullValueHandling = NullValueHandling.Ignore,
        ObjectCreationHandling = ObjectCreationHandling.Replace,
    };

    /// <summary>Throws where the text is cut or holds something else.</summary>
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

    /// <summary>By default every member gets compiled code of its own, which costs more than all its uses in a session.</summary>
    sealed class ReflectedContracts : DefaultContractResolver
    {
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => new ReflectionValueProvider(member);
    }
}
