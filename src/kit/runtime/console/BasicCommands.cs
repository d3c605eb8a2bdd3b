/*
 * Runs the console's simplest commands, whose work ends within one step. Commands calls Execute,
 * which passes the words after the command's name to Answer and yields the result once. A text is
 * printed, while null prints nothing, which suits commands that act on the window itself. Usage
 * and HelpFor build help texts, which a subclass can also return as its answer.
 */
using System.Collections;

namespace Zentro.Terminal;

/// <summary>A command that finishes at once and prints one answer or none.</summary>
public abstract class InstantCommand : ICommand
{
    public sealed override IEnumerator Execute(params string[] args)
    {
        // Answer runs on the first MoveNext, not on the call to Execute, so Commands catches what
        // it throws and prints the message.
        yield return Answer(args);
    }

    protected abstract string? Answer(string[] args);

    /// <summary>
    /// The leading space is needed because the command's name is joined on directly: "set" and "
    /// vsync 1".
    /// </summary>
    protected static string HelpFor(params (string Example, string Description)[] forms) =>
        string.Join('\n', forms.Select(form => $" {form.Example} - {form.Description}"));

    /// <summary>The command's help text, as the answer to arguments that it doesn't understand.</summary>
    protected string Usage() => GetName() + Help().Replace("\n", "\n" + GetName());
}

public sealed class HelpCommand : InstantCommand
{
    public override string GetName() => "help";

    public override string Help() => " - show the list of commands";

    protected override string Answer(string[] args) => string.Join('\n', Commands.HelpLines());
}

public sealed class HelloWorld : InstantCommand
{
    public override string GetName() => "hello";

    protected override string Answer(string[] args) => "Hello buddy! :)";
}

public sealed class ClearCommand : InstantCommand
{
    public override string GetName() => "clear";

    public override string Help() => " - clear the console";

    protected override string? Answer(string[] args)
    {
        // This also drops the echo of the typed line, which was written before the command
        // started.
        ZConsole.Instance.Clear();
        return null;
    }
}

public sealed class HideCommand : InstantCommand
{
    public override string GetName() => "hide";

    public override string Help() => " - close the console";

    protected override string? Answer(string[] args)
    {
        ZConsole.Instance.Hide();
        return null;
    }
}

public sealed class ShowPageCommand : InstantCommand
{
    public override string GetName() => "page";

    public override string Help() => $" ID - show a page: {string.Join(", ", Page.storage.Select(page => page.ID))}";

    protected override string Answer(string[] args)
    {
        if (Page.Get(string.Join(' ', args)) is not { } page)
            return ZConsole.Error("Page isn't found!");

        page.Show();
        return ZConsole.Success("Success!");
    }
}
