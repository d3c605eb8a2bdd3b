namespace Zentro;

/// <summary>
/// Converts types to the names that they have in written texts, and back: <c>N.Outer+Inner</c>, <c>N.Generic&lt;M.A,M.B&gt;</c>.
/// </summary>
public static class TypeNamePacker
{
    // Without a limit, a damaged name could make the runtime build endless generic types.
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

    /// <summary>
    /// Finds a registered type by its full name. Types of .NET itself are found too, because they can be arguments of generic types.
    /// </summary>
    public static Type? FindType(string typeName)
    {
        if (Types.Named(typeName) is { } type && type.FullName == typeName)
            return type;
        // Only plain names are looked up. With other characters in the name, the runtime might build types or load assemblies.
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
