#pragma warning disable RS0030 // VexoLog writes to the console log, which other classes must not use directly.
using System.Text.RegularExpressions;
using Pelagon.StandIns;

namespace Vexo.App;

/// <summary>
/// Writes to the console and to the game server's log. The newest entries for the server are kept until requests can be sent.
/// </summary>
public sealed partial class VexoLog : VexoSingleton<VexoLog>
{
    public enum LogLevel { Debug = -1, Message, Warning, Error, Exception, Critical }

    const int MostPendingLogs = 100;

    static readonly Queue<(string Path, KibanaLogData Record)> _pendingKibanaLogsList = [];

    public static void Log(string message) => Log(LogLevel.Message, message, null);

    public static void LogWarning(string message, Exception? exception = null) => Log(LogLevel.Warning, message, exception);

    public static void LogError(string message, Exception? exception = null) => Log(LogLevel.Error, message, exception);

    public static void LogException(string message, Exception exception) => Log(LogLevel.Exception, message, exception);

    public static void LogDebug(string message, string type, Color color) => Log($"{type.ColorHex(color.ToString()[..7])} {message}");

    public static void Log(LogLevel logType, string message, Exception? exception)
    {
        if (!Enum.IsDefined(logType))
            throw new ArgumentOutOfRangeException(nameof(logType));

        message = Mask(message);
        switch (logType)
        {
            case LogLevel.Message:
                Gemtide.Engine.Log.Info(message);
                break;
            case LogLevel.Warning:
                Gemtide.Engine.Log.Warning(message);
                break;
            case LogLevel.Error:
                Gemtide.Engine.Log.Error(message);
                break;
            case LogLevel.Exception:
                Gemtide.Engine.Log.Error(message);
                if (exception != null)
                    Gemtide.Engine.Log.Exception(exception);
                message += $"\nException: {exception}";
                break;
        }

        if (MainThread.IsCurrent)
            SendKibanaLog(logType, message, exception);
        else
            MainThread.Post(() => SendKibanaLog(logType, message, exception));
    }

    /// <summary>
    /// Writes to the console only. An error in sending to the server's log is written with this method, so that it doesn't cause another
    /// request.
    /// </summary>
    public static void LogLocally(string message) => Gemtide.Engine.Log.Error(Mask(message));

    /// <summary>Hides secret JSON values, such as login tokens, even if the text ends in the middle of one.</summary>
    public static string Mask(string text) => text.Contains('"') ? SecretValue().Replace(text, "$1***") : text;

    // JSON inside a string has a backslash before each quote. The \\? allows for it.
    [GeneratedRegex(
        """("(?:uid|mobile_uuid|socket_guid|id_token|email|passwordHash|vc_coupon|pushToken)\\?"\s*:\s*\\?")(?:[^"\\]|\\.)*""",
        RegexOptions.IgnoreCase)]
    private static partial Regex SecretValue();

    static void SendKibanaLog(LogLevel level, string message, Exception? exception)
    {
        // Plain messages tell how the player plays, so they are sent only with the player's consent. Warnings and errors are always sent.
        if (level <= LogLevel.Message && LocalConsent.Answer != true)
            return;

        var path = GameManager.IsConnected() ? HttpAPICommands.LOG_KIBANA : HttpAPICommands.LOG_KIBANA_BEFORE_LOGIN;
        var record = new KibanaLogData { trcString = message, logLevel = GetKibanaLogLevel(level), errorMsg = exception?.ToString() };

        // Only the newest entries are kept. After hours without a server, sending every entry of that time would hold up the login.
        if (_pendingKibanaLogsList.Count == MostPendingLogs)
            _pendingKibanaLogsList.Dequeue();
        _pendingKibanaLogsList.Enqueue((path, record));
        while (HttpProvider.IsInitialized() && _pendingKibanaLogsList.TryDequeue(out var entry))
            SendLogToKibana(entry.Path, entry.Record);
    }

    static void SendLogToKibana(string path, KibanaLogData record) =>
        HttpProvider.PostData<KibanaLogData>(path, record, HttpRequestType.Regular, canBeSendTwice: true)
            .DisableNetworkPopup()
            .OnResultReceived(OnResult)
            .Send();

    static void OnResult(KibanaLogData? answer, HttpAPIError? error)
    {
        if (error != null)
            LogLocally($"VexoLog: Error 'OnResult', ex -> {error}!");
        else if ((string.IsNullOrEmpty(answer?.error) ? answer?.errorMsg : answer.error) is { Length: > 0 } refusal)
            LogLocally($"VexoLog: Error 'OnResult',  ex -> {refusal}");
    }

    static KibanaLogData.LogLevel GetKibanaLogLevel(LogLevel level) => level switch
    {
        LogLevel.Debug => KibanaLogData.LogLevel.Debug,
        LogLevel.Message => KibanaLogData.LogLevel.Info,
        LogLevel.Warning => KibanaLogData.LogLevel.NONE,
        _ => KibanaLogData.LogLevel.Error,
    };
}

public sealed class KibanaLogData : ConvertableObject
{
    public enum LogLevel { NONE = -1, Trace, Debug, Info, Warning, Error, Fatal }

    public string? errorMsg { get; set; }
    public string? trcString { get; set; }
    public LogLevel logLevel { get; set; }
}
