namespace Zentro;

/// <summary>
/// Converts types to their names in serialized texts, and back. Examples: <c>N.Outer+Inner</c>, <c>N.Generic&lt;M.A,M.B&gt;</c>.
/// </summary>
public static class TypeNamePacker
{
    // Without a limit, a damaged name could make the runtime build generic types that are nested thousands of levels deep.
    const int MostGenericLevels = 32;

    public static string PackType(Type type) => type.IsGenericType
        ? $"{type.Namespace}.{type.Name.Split('`')[0]}<{type.GetGenericArguments().Select(PackType).Join(",")}>"
        : type.FullName!;

    public static Type? UnpackType(string key)
    {
        var bracket = key.IndexOf('<');
        if (bracket < 0)
            return FindType(key);
        if (bracket == key.Length - 1 || key.AsSpan().Count('<') > MostGenericLevels)
            return null;

        var name = key[..bracket];
        var arguments = ParseArgumentNames(key[(bracket + 1)..^1]).Select(UnpackType).ToArray();
        if (arguments.Length == 0)
            return FindType(name);
        return arguments.Contains(null) ? null : FindType($"{name}`{arguments.Length}")?.MakeGenericType(arguments!);
    }

    /// <summary>Finds a type of the app, or a basic .NET type, by its full name. Basic types occur as arguments of generic types.</summary>
    public static Type? FindType(string typeName)
    {
        if (Types.Named(typeName) is { } type && type.FullName == typeName)
            return type;
        // .NET is searched only for plain names. Other characters could make the runtime build types or load assemblies.
        var plain = typeName != "" && typeName.All(sign => char.IsAsciiLetterOrDigit(sign) || sign is '.' or '`');
        return plain ? typeof(object).Assembly.GetType(typeName) : null;
    }

    public static IEnumerable<string> ParseArgumentNames(string raw)
    {
        var level = 0;
        var start = 0;
        for (var i = 0; i < raw.Length; i++)
        {
            if (raw[i] == '<')
            {
                level++;
            }
            else if (raw[i] == '>')
            {
                if (--level != 0)
                    continue;
                yield return raw[start..(i + 1)];
                start = ++i + 1;
            }
            else if (raw[i] == ',' && level == 0)
            {
                if (i - start < 2)
                    continue;
                yield return raw[start..i];
                start = i + 1;
            }
            else if (i == raw.Length - 1)
            {
                yield return raw[start..];
            }
        }
    }
}
