using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Xunit.Sdk;

namespace Gemtide.Testing;

/// <summary>
/// Runs a test's body in a process of its own, where the game's singletons start as fresh as they do for a player.
/// The strings, numbers and enumerations that the test's lambdas have captured come along; anything else is refused.
/// </summary>
public static class Isolated
{
    const int LogLinesShown = 40;
    const int Skipped = 2;

    // Only a body that hangs needs it: beside other heavy work one may take thirty times as long as alone.
    static readonly TimeSpan Longest = TimeSpan.FromMinutes(30);

    /// <summary>This process belongs to one body.</summary>
    public static bool IsChild { get; private set; }

    /// <summary>These fail the body once it has ended: thrown from a Dispose, they would hide why a test failed.</summary>
    public static List<string> Unexpected { get; } = [];

    /// <summary>Gives what the body has printed, its log included.</summary>
    /// <param name="limit">For what isn't one test.</param>
    public static string Run(Action body, TimeSpan? limit = null)
    {
        // A debugger follows no child, so the first body runs before its eyes.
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

    /// <summary>For a test that reads from the process or kills it.</summary>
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
            // Both cost much in a process that lives for seconds beside many others.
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
            // The log often tells why a test failed.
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

        // In fields that begin with <>9, the compiler keeps the lambdas themselves.
        var lost = Fields(body.Target!.GetType()).FirstOrDefault(field => !IsPortable(field.FieldType) && !field.Name.StartsWith("<>9"));
        if (lost != null)
            throw new ArgumentException($"\"{lost.Name}\", a {lost.FieldType.Name}, can't be taken into another process.", nameof(body));
    }

    static FieldInfo[] Fields(Type closure) => closure.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    static IEnumerable<FieldInfo> Portable(Type closure) => Fields(closure).Where(field => IsPortable(field.FieldType));

    static bool IsPortable(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string)
        || ((type.GetElementType() ?? Nullable.GetUnderlyingType(type)) is { } inner && IsPortable(inner));
}
