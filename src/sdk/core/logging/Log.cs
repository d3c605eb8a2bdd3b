/*
 * Offers static logging calls that end in Write, which hands the message to the filtering Logger.
 * Build creates that logger on first use, on the main thread, from the configuration loaders found
 * by reflection. While there is none, messages go straight to the engine's log without a filter,
 * queries answer with defaults, and configuration changes are dropped. The overloads for objects,
 * functions and formats differ in how they fill MessageArgs, which produces the text later.
 */
using Pelagon.FilteredLogger;
using Args = System.ReadOnlySpan<object?>;

namespace Pelagon;

/// <summary>
/// The SDK's log. The configuration decides which messages are written. A function or a format is evaluated only if its message is written.
/// </summary>
public static class Log
{
    static Logger? _logger;

    public static bool IsConstructing { get; private set; }
    public static bool IsCreated => !IsConstructing;

    /// <summary>
    /// Without a logger, reading gives false and a value that is set is lost.
    /// </summary>
    public static bool AutogenerateCategories
    {
        get => Build()?.AutogenerateCategories ?? false;
        set => Build()?.AutogenerateCategories = value;
    }

    public static void Info(object? message, uint priority = 0, EngineObject? context = null) =>
        Write(Severity.Info, priority, context, new MessageArgs(message));

    public static void Info(object? message, EngineObject? context) => Info(message, 0, context);

    /// <summary>
    /// The cast selects the overload for objects. Without it, this method would call itself
    /// forever. MessageArgs recognizes the function again by its type.
    /// </summary>
    public static void Info(Func<string> builder, uint priority = 0, EngineObject? context = null) =>
        Info((object)builder, priority, context);

    /// <summary>
    /// Without arguments the format is written as it stands, so braces in it need no escaping.
    /// </summary>
    public static void InfoFormat(string format, params Args args) => InfoFormat(0, null, format, args);

    public static void InfoFormat(uint priority, string format, params Args args) => InfoFormat(priority, null, format, args);

    public static void InfoFormat(EngineObject? context, string format, params Args args) => InfoFormat(0, context, format, args);

    /// <summary>
    /// The arguments may live on the caller's stack, so the text must be produced before this call
    /// returns. MessageArgs is a ref struct and can't be kept for later.
    /// </summary>
    public static void InfoFormat(uint priority, EngineObject? context, string format, params Args args) =>
        Write(Severity.Info, priority, context, new MessageArgs(format, args));

    /// <summary>
    /// The overloads for warnings and errors mirror those for Info and differ only in severity, so
    /// change all three groups together.
    /// </summary>
    public static void Warning(object? message, uint priority = 0, EngineObject? context = null) =>
        Write(Severity.Warning, priority, context, new MessageArgs(message));

    public static void Warning(object? message, EngineObject? context) => Warning(message, 0, context);

    public static void Warning(Func<string> builder, uint priority = 0, EngineObject? context = null) =>
        Warning((object)builder, priority, context);

    public static void WarningFormat(string format, params Args args) => WarningFormat(0, null, format, args);

    public static void WarningFormat(uint priority, string format, params Args args) => WarningFormat(priority, null, format, args);

    public static void WarningFormat(EngineObject? context, string format, params Args args) => WarningFormat(0, context, format, args);

    public static void WarningFormat(uint priority, EngineObject? context, string format, params Args args) =>
        Write(Severity.Warning, priority, context, new MessageArgs(format, args));

    public static void Error(object? message, uint priority = 0, EngineObject? context = null) =>
        Write(Severity.Error, priority, context, new MessageArgs(message));

    public static void Error(object? message, EngineObject? context) => Error(message, 0, context);

    public static void Error(Func<string> builder, uint priority = 0, EngineObject? context = null) =>
        Error((object)builder, priority, context);

    public static void ErrorFormat(string format, params Args args) => ErrorFormat(0, null, format, args);

    public static void ErrorFormat(uint priority, string format, params Args args) => ErrorFormat(priority, null, format, args);

    public static void ErrorFormat(EngineObject? context, string format, params Args args) => ErrorFormat(0, context, format, args);

    public static void ErrorFormat(uint priority, EngineObject? context, string format, params Args args) =>
        Write(Severity.Error, priority, context, new MessageArgs(format, args));

    public static bool CanDisplayLog(Severity severity) => CanDisplayLog(0, severity);

    /// <summary>
    /// True without a logger, which matches Write: it then lets everything through. Categories come
    /// from the first method on the stack outside Log and Logger, so a helper class that wraps this
    /// call is judged by its own name.
    /// </summary>
    public static bool CanDisplayLog(uint priority, Severity severity) => Build()?.CanDisplayLog(priority, severity) ?? true;

    public static bool CanDisplayLog(ILoggerOutputConfig config, Severity severity) => CanDisplayLog(config, 0, severity);

    public static bool CanDisplayLog(ILoggerOutputConfig config, uint priority, Severity severity) =>
        Build()?.CanDisplayLog(config, priority, severity) ?? true;

    /// <summary>
    /// Has no effect while Build returns null, for example when a loader calls it during
    /// construction.
    /// </summary>
    public static void AddConfig(ILoggerOutputConfig config) => Build()?.AddConfig(config);

    public static void RemoveConfig(ILoggerOutputConfig config) => Build()?.RemoveConfig(config);

    /// <summary>
    /// Returns the logger, and creates it if necessary. Returns null while it is being created, and on other threads until the main thread
    /// has created it.
    /// </summary>
    internal static Logger? Build()
    {
        if (_logger != null || IsConstructing || !MainThread.IsCurrent)
            return _logger;
        // Must be set before the constructor runs. A loader that logs would otherwise enter Build
        // again and start another logger, without end.
        IsConstructing = true;
        try
        {
            return _logger = new Logger(ReflectionUtility.GetInheritingTypes(typeof(ILoggerOutputConfigLoader)));
        }
        finally
        {
            // Also runs if the constructor throws. The exception reaches the caller, and the next
            // call tries again.
            IsConstructing = false;
        }
    }

    static void Write(Severity severity, uint priority, EngineObject? context, MessageArgs message)
    {
        // A message logged during construction, or early on another thread, is written at once
        // instead of being lost.
        if (Build() is { } logger)
            logger.Log(message, priority, severity, context);
        else
            new EngineOutput().Log(message.Produce(), priority, severity, context);
    }
}
