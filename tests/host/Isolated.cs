using System.Diagnostics;
using System.Reflection;
using System.Text.Json;

namespace Gemtide.Testing;

/// <summary>
/// Runs a test's body in a process of its own, where the game's singletons start as fresh as they do for a player.
/// The strings, numbers and enumerations that the body has captured come along.
/// </summary>
public static class Isolated
{
    const int LogLinesShown = 40;

    public static bool IsChild { get; private set; }

    /// <summary>Gives what the body has printed, its log included.</summary>
    public static string Run(Action body, int seconds = 300)
    {
        using var child = Start(body);
        var (output, failure) = (child.StandardOutput.ReadToEndAsync(), child.StandardError.ReadToEndAsync());
        var ended = child.WaitForExit(TimeSpan.FromSeconds(seconds));
        if (!ended)
            child.Kill(entireProcessTree: true);
        if (ended && child.ExitCode == 0)
            return output.Result;

        var log = string.Join('\n', output.Result.Split('\n').TakeLast(LogLinesShown));
        var reason = ended ? failure.Result : $"No end after {seconds} s.";
        throw new InvalidOperationException($"{reason}\n--- the log's last lines ---\n{log}");
    }

    /// <summary>For a test that reads from the process or kills it.</summary>
    public static Process Start(Action body)
    {
        var tests = body.Method.Module.Assembly.Location;
        var captured = Portable(body.Target!.GetType()).ToDictionary(field => field.Name, field => field.GetValue(body.Target));
        string[] arguments =
        [
            "exec", "--runtimeconfig", Path.ChangeExtension(tests, "runtimeconfig.json"),
            "--depsfile", Path.ChangeExtension(tests, "deps.json"),
            typeof(Isolated).Assembly.Location, tests, $"{body.Method.MetadataToken}", JsonSerializer.Serialize(captured),
        ];
        return Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
    }

    static int Main(string[] arguments)
    {
        IsChild = true;
        var method = Assembly.LoadFrom(arguments[0]).ManifestModule.ResolveMethod(int.Parse(arguments[1]))!;
        var target = Activator.CreateInstance(method.DeclaringType!, nonPublic: true)!;
        var captured = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(arguments[2])!;
        foreach (var field in Portable(target.GetType()))
            field.SetValue(target, captured[field.Name].Deserialize(field.FieldType));
        try
        {
            method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, null, null);
            return 0;
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine(failure);
            return 1;
        }
    }

    static IEnumerable<FieldInfo> Portable(Type closure) =>
        closure.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(field => IsPortable(field.FieldType));

    static bool IsPortable(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || (type.IsArray && IsPortable(type.GetElementType()!));
}
