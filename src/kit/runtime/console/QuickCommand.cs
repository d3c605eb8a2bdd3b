using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Zentro.Terminal;

/// <summary>
/// Makes a static method a console command. The command is typed as <c>commandBody</c>, followed by one word for each parameter of the
/// method. If the method returns a text, the console prints the text.
/// </summary>
public sealed class QuickCommand(string commandBody, string parametersExample = "", string description = "") : StaticMethodAttribute
{
    readonly string commandBody = string.Join(' ', Commands.Words(commandBody));
    MethodInfo method = null!;
    Regex regex = null!;

    public QuickCommand SetMethod(MethodInfo method)
    {
        this.method = method;
        var arguments = method.GetParameters().Select(parameter => $" ({PatternOf(parameter.ParameterType)})");
        regex = new Regex($"^{Regex.Escape(commandBody)}{string.Concat(arguments)}$");
        return this;
    }

    public bool TryExecute(string line, out IEnumerator? routine)
    {
        routine = null;
        if (regex.Match(line) is not { Success: true } match)
            return false;

        var arguments = Array.ConvertAll(method.GetParameters(), each => Parse(match.Groups[each.Position + 1].Value, each.ParameterType));
        if (arguments.Contains(null))
            return false;

        routine = method.ReturnType.IsAssignableTo(typeof(IEnumerator)) ? (IEnumerator?)method.Call(arguments) : Calling(arguments);
        return true;
    }

    public string? Help() => description == "" ? null : $"{$"{commandBody} {parametersExample}".TrimEnd()} - {description}";

    static object? Parse(string word, Type type)
    {
        if (type == typeof(int))
            return int.TryParse(word, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        if (type == typeof(string))
            return word;

        // Without this, the comma in 1,5 would count as a thousands separator, and the number would be 15.
        word = word.Replace(',', '.');
        return float.TryParse(word, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;
    }

    string PatternOf(Type type) =>
        type == typeof(string) ? @"\S+"
        : type == typeof(int) ? @"\d+"
        : type == typeof(float) ? @"[\d\.\,]+"
        : throw new NotSupportedException($"{method.Name} has parameters with unsupported types. You can use only int, float and string.");

    IEnumerator Calling(object?[] arguments)
    {
        yield return method.Call(arguments) as string;
    }
}
