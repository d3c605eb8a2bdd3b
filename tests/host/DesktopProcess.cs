using System.Diagnostics;
using System.Globalization;

namespace Gemtide.Testing;

/// <summary>Starts the real program like a player does. On Linux the program has no window. Dispose kills it.</summary>
public sealed class DesktopProcess(DirectoryInfo build, params string[] arguments) : IDisposable
{
    readonly Process _process = Process.Start(
        new ProcessStartInfo("dotnet", [Path.Combine(build.FullName, "Gemtide.dll"), .. arguments])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,

            // Only Linux has the libraries that the "offscreen" driver needs. Without a display, a start that fails can't open an error
            // window, which would wait for a click.
            Environment =
            {
                ["SDL_VIDEODRIVER"] = OperatingSystem.IsLinux() ? "offscreen" : null,
                ["DISPLAY"] = null,
                ["WAYLAND_DISPLAY"] = null,
            },
        })!;

    public DesktopProcess(params string[] arguments) : this(new DirectoryInfo(AppContext.BaseDirectory), arguments) { }

    public List<string> Log { get; } = [];

    public int Id => _process.Id;

    /// <summary>Reads the log up to the line "MILESTONE after 0.85 s", and returns the seconds.</summary>
    public double SecondsUntil(string milestone) => NumberIn($"{milestone} after ");

    /// <summary>Reads the log up to the line that begins with this text, and returns the number that follows the text.</summary>
    public double NumberIn(string start) =>
        double.Parse(Until(start)[start.Length..].Split(' ')[0], CultureInfo.InvariantCulture);

    /// <summary>Reads the log up to the line that begins with this text, and returns the line.</summary>
    public string Until(string start)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        using var giveUp = patience.Token.Register(_process.Kill);
        while (!Log.Exists(line => line.StartsWith(start)))
            Log.Add(_process.StandardOutput.ReadLine() ?? throw EndedBefore(start));
        return Log.Find(line => line.StartsWith(start))!;
    }

    public (int Code, string Complaint) Exit()
    {
        var complaint = _process.StandardError.ReadToEnd();
        _process.WaitForExit();
        return (_process.ExitCode, complaint);
    }

    /// <summary>Asks the program to end, as the operating system does when it shuts down, and waits up to 20 seconds for the end.</summary>
    public void AskToEnd()
    {
        BeginToEnd();
        var rest = _process.StandardOutput.ReadToEndAsync();
        if (_process.WaitForExit(TimeSpan.FromSeconds(20)))
            Log.AddRange(rest.Result.Split('\n'));
    }

    public void BeginToEnd()
    {
        if (OperatingSystem.IsWindows())
            _process.CloseMainWindow();
        else
            Process.Start("sh", ["-c", $"kill {_process.Id}"]).Dispose();
    }

    Exception EndedBefore(string start)
    {
        var complaint = Exit().Complaint;
        Assert.SkipWhen(complaint.Contains(NoGraphicsException.Advice), complaint);
        return new IOException($"No \"{start}\" in:\n{string.Join('\n', Log)}\n{complaint}");
    }

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
    }
}
