using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Xunit.Sdk;

namespace Gemtide.Testing;

/// <summary>
/// Runs the body of a test in a process of its own, in which the game's singletons are new, as for a player who starts the game. Of the
/// variables around it, the body can use only those of simple types, such as strings and numbers.
/// </summary>
public static class Isolated
{
    const int LogLinesShown = 40;
    const int Skipped = 2;

    // This limit is only for a body that hangs. On a busy machine a test may take thirty times longer than alone.
    static readonly TimeSpan Longest = TimeSpan.FromMinutes(30);

    /// <summary>True in a process that runs the body of a test.</summary>
    public static bool IsChild { get; private set; }

    /// <summary>
    /// Errors that make the test fail after its body has ended. If a Dispose threw them, they would hide the failure of the body.
    /// </summary>
    public static List<string> Unexpected { get; } = [];

    /// <summary>Runs the body and returns all that it has printed, including the log.</summary>
    /// <param name="limit">The longest real time that the body may take. The default suits a single test.</param>
    public static string Run(Action body, TimeSpan? limit = null)
    {
        // If a debugger is attached, the first call of Run starts no child process, because the debugger wouldn't follow it.
        if (Debugger.IsAttached && !IsChild)
        {
            RunHere(body);
            return "";
        }

        using var child = Start(body);
        var (output, failure) = (child.StandardOutput.ReadToEndAsync(), child.StandardError.ReadToEndAsync());
        var longest = limit ?? Longest;
        var ended = child.WaitForExit(longest);
        if (!ended)
            child.Kill(entireProcessTree: true);
        if (ended && child.ExitCode == 0)
            return output.Result;
        if (ended && child.ExitCode == Skipped)
            Assert.Skip(failure.Result);

        var log = string.Join('\n', output.Result.Split('\n').TakeLast(LogLinesShown));
        var reason = ended ? failure.Result : $"No end after {longest.TotalMinutes} minutes.";
        throw new InvalidOperationException($"{reason}\n--- the log's last lines ---\n{log}");
    }

    /// <summary>Starts a process that runs the body, but doesn't wait for its end, so that a test can read its output or kill it.</summary>
    public static Process Start(Action body)
    {
        RefuseWhatCannotBeCarried(body);
        var tests = body.Method.Module.Assembly.Location;
        var captured = Portable(body.Target!.GetType()).ToDictionary(field => field.Name, field => field.GetValue(body.Target));
        string[] arguments =
        [
            "exec", "--runtimeconfig", Path.ChangeExtension(tests, "runtimeconfig.json"),
            "--depsfile", Path.ChangeExtension(tests, "deps.json"),
            typeof(Isolated).Assembly.Location, tests, $"{body.Method.MetadataToken}", JsonSerializer.Serialize(captured),
        ];
        return Process.Start(new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // These two settings save time in processes that live only for seconds, with many running at once.
            Environment = { ["DOTNET_EnableWriteXorExecute"] = "0", ["DOTNET_ThreadPool_UnfairSemaphoreSpinLimit"] = "0" },
        })!;
    }

    static int Main(string[] arguments)
    {
        var method = (MethodInfo)Assembly.LoadFrom(arguments[0]).ManifestModule.ResolveMethod(int.Parse(arguments[1]))!;
        var target = Activator.CreateInstance(method.DeclaringType!, nonPublic: true)!;
        var captured = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(arguments[2])!;
        foreach (var field in Portable(target.GetType()))
            field.SetValue(target, captured[field.Name].Deserialize(field.FieldType));
        try
        {
            RunHere(method.CreateDelegate<Action>(target));
            return 0;
        }
        catch (SkipException skip)
        {
            Console.Error.Write(skip.Message.Replace("$XunitDynamicSkip$", ""));
            return Skipped;
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine(failure);
            return 1;
        }
    }

    static void RunHere(Action body)
    {
        IsChild = true;
        Exception? failure = null;
        try
        {
            body();
        }
        catch (Exception thrown)
        {
            // Unexpected errors in the log often explain the failure, so both are reported together.
            if (Unexpected.Count == 0)
                throw;
            failure = thrown;
        }
        var errors = string.Join("\n\n", Unexpected);
        if (errors != "")
            throw new InvalidOperationException($"The test didn't expect these errors in the log:\n{errors}", failure);
    }

    static void RefuseWhatCannotBeCarried(Action body)
    {
        if (body.Method.IsDefined(typeof(AsyncStateMachineAttribute)))
            throw new ArgumentException("An async body would end at its first await, and pass whatever follows.", nameof(body));

        // Fields whose names begin with <>9 aren't captured variables: the compiler keeps the lambdas themselves in them.
        var lost = Fields(body.Target!.GetType()).FirstOrDefault(field => !IsPortable(field.FieldType) && !field.Name.StartsWith("<>9"));
        if (lost != null)
            throw new ArgumentException($"\"{lost.Name}\", a {lost.FieldType.Name}, can't be taken into another process.", nameof(body));
    }

    static FieldInfo[] Fields(Type closure) => closure.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    static IEnumerable<FieldInfo> Portable(Type closure) => Fields(closure).Where(field => IsPortable(field.FieldType));

    static bool IsPortable(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string)
        || ((type.GetElementType() ?? Nullable.GetUnderlyingType(type)) is { } inner && IsPortable(inner));
}
