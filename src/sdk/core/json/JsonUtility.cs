/*
 * Answers the questions that JsonSerializer asks about types and fields, and also checks number
 * texts and indents finished JSON, all without shared state.
 */
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;

namespace Pelagon;

public static partial class JsonUtility
{
    public const string InstanceTypeKey = "core_InstanceType";
    public const string InstanceValueKey = "core_InstanceValue";

    public static bool IsValidJsonNumber(string? text) => text != null && Number().IsMatch(text);

    public static string PrettyPrintJson(string text)
    {
        var pretty = new StringBuilder();
        var (depth, isQuoted, isEscaped) = (0, false, false);
        foreach (var sign in text)
        {
            // Closing brackets go on a line of their own, one level up. The lower bound matters
            // for unbalanced text, because Append throws for a negative repeat count.
            if (!isQuoted && sign is '}' or ']')
                pretty.Append('\n').Append('\t', depth = Math.Max(depth - 1, 0));
            pretty.Append(sign);
            if (!isQuoted && sign is '{' or '[' or ',')
                pretty.Append('\n').Append('\t', sign == ',' ? depth : ++depth);
            if (!isQuoted && sign == ':')
                pretty.Append(' ');
            // This must run before isEscaped is updated, since it asks whether the previous sign
            // was an escaping backslash. After two backslashes the flag is false again, so a quote
            // that follows them ends the string.
            isQuoted ^= sign == '"' && !isEscaped;
            isEscaped = sign == '\\' && !isEscaped;
        }
        return pretty.ToString();
    }

    /// <summary>
    /// Public fields are written unless an attribute excludes them; other fields need
    /// SerializeToJsonAttribute.
    /// </summary>
    public static List<FieldInfo> GetSerializableFields(Type type) => ReflectionUtility.GetAllFieldsForType(type).FindAll(field =>
        !IsNotSerializable(field.FieldType) && (field.IsPublic
            ? !field.IsDefined(typeof(DontSerializeToJsonAttribute)) && !field.IsDefined(typeof(NonSerializedAttribute))
            : field.IsDefined(typeof(SerializeToJsonAttribute))));

    public static bool IsNotSerializable(Type type) => type.IsAssignableTo(typeof(Delegate)) || type.IsPointer || type == typeof(nint);

    /// <summary>
    /// GetTypeCode returns the underlying number's code for an enum, hence the first test. The
    /// range leaves out bool and char.
    /// </summary>
    internal static bool IsNumber(Type type) => !type.IsEnum && Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.Decimal;

    internal static bool IsKeyType(Type type) => type == typeof(string) || type.IsEnum || type.IsPrimitive;

    internal static bool EncodesInstanceType(MemberInfo? member) =>
        member != null && (member.IsDefined(typeof(EncodeInstanceTypeToJsonAttribute)) || member.IsDefined(typeof(GenericObjectAttribute)));

    internal static string? AliasOf(FieldInfo field) => field.GetCustomAttribute<SerializeToJsonAsAttribute>()?.Alias;

    /// <summary>
    /// Accepts -1.5e+3, but not 01, +1 or .5. Unlike $, \z also rejects a line break at the end.
    /// </summary>
    [GeneratedRegex(@"\A-?(0|[1-9][0-9]*)(\.[0-9]+)?([eE][+-]?[0-9]+)?\z")]
    private static partial Regex Number();
}
