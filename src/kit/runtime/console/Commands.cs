using System.Collections;
using Zentro.Utilities;

namespace Zentro.Terminal;

/// <summary>
/// A command of the console. Subclasses are found automatically, and the texts that <see cref="Execute"/> yields are printed.
/// </summary>
public abstract class ICommand
{
    public abstract string GetName();

    public abstract IEnumerator Execute(params string[] args);

    /// <summary>The help text. The console puts the command's name before each line.</summary>
    public virtual string Help() => "";
}

/// <summary>Finds and runs the command for a typed line.</summary>
public static class Commands
{
    static Dictionary<string, ICommand> commands => field ??= Utils.EmitInheritors<ICommand>()
        .GroupBy(command => command.GetName().ToLowerInvariant())
        .ToDictionary(named => named.Key, named => named.Last());

    static List<QuickCommand> quickCommands =>
        field ??= [.. StaticMethods.With<QuickCommand>().Select(found => found.Attribute.SetMethod(found.Method))];

    public static IEnumerable<string> HelpLines() => commands
        .SelectMany(command => command.Value.Help().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => command.Key + line))
        .Concat(quickCommands.Select(command => command.Help()).NotNull())
        .Select(line => line.Trim())
        .Order(StringComparer.OrdinalIgnoreCase);

    /// <summary>Runs a typed line. If the command throws an exception, its message is printed as an error.</summary>
    public static IEnumerator Execute(string line, Action<string> output)
    {
        using var steps = StepsOf(line).GetEnumerator();
        while (MoveNext(steps, output))
        {
            if (steps.Current is string text)
                output(text);
            yield return steps.Current;
        }
    }

    internal static string[] Words(string line) => line.Split(default(char[]), StringSplitOptions.RemoveEmptyEntries);

    static bool MoveNext(IEnumerator steps, Action<string> output)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception failure)
        {
            output(ZConsole.Error(failure.Message));
            return false;
        }
    }

    static IEnumerable<object?> StepsOf(string line)
    {
        if (Words(line) is not [_, ..] words)
            yield break;

        if (!TryStart(words, out var routine))
        {
            yield return "This command is not found";
            yield break;
        }

        using var cleanUp = (routine ?? throw new InvalidOperationException("routine is null")) as IDisposable;
        while (routine.MoveNext())
            yield return routine.Current;
    }

    static bool TryStart(string[] words, out IEnumerator? routine)
    {
        if (commands.TryGetValue(words[0].ToLowerInvariant(), out var command))
        {
            routine = command.Execute(words[1..]);
            return true;
        }

        foreach (var quick in quickCommands)
        {
            if (quick.TryExecute(string.Join(' ', words), out routine))
                return true;
        }

        routine = null;
        return false;
    }
}
