using Pelagon.Engine;

namespace Pelagon.TesterGUI;

/// <summary>
/// A log file to which lines are being written. Other programs may read or delete it meanwhile. If writing fails, the recording ends.
/// </summary>
sealed class LogRecording : IDisposable
{
    const FileShare WithAnyone = FileShare.ReadWrite | FileShare.Delete;

    FileStream? _file;

    public LogRecording(string kind, IEnumerable<string> earlierLines)
    {
        FileName = $"{kind} {Clock.LocalNow:yy-MM-dd HH-mm-ss}.log";
        Try(() =>
        {
            var path = Path.Combine(Directory.CreateDirectory(Application.PersistentDataPath).FullName, FileName);
            _file = new FileStream(path, FileMode.Create, FileAccess.Write, WithAnyone, bufferSize: 0);
            _file.Write(System.Text.Encoding.UTF8.GetBytes(string.Concat(earlierLines.Select(line => line + "\n"))));
        });
    }

    public string FileName { get; }
    public bool IsRunning => _file != null;

    /// <summary>Returns the lines of a log file. If it can't be read, logs an error and returns null.</summary>
    public static List<string>? Read(string path)
    {
        try
        {
            using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, WithAnyone));
            Log.Info($"Opening file: {path}");
            var lines = new List<string>();
            while (reader.ReadLine() is { } line)
                lines.Add(line);
            return lines;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(File.Exists(path) ? $"Could not read {path}: {failure.Message}" : $"File not found: {path}");
            return null;
        }
    }

    public void Write(string line)
    {
        if (_file is { } file)
            Try(() => file.Write(System.Text.Encoding.UTF8.GetBytes(line + "\n")));
    }

    public void Dispose()
    {
        _file?.Dispose();
        _file = null;
    }

    void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Dispose();
            // The error is logged later, because this code may run in a listener of the log. The log doesn't pass on what its listeners
            // write, so the console wouldn't show the error.
            MainThread.Post(() => Log.Error($"The recording to {FileName} has ended: {failure.Message}"));
        }
    }
}
