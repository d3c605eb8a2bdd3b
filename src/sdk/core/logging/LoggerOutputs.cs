/*
 * Defines what Logger works with: severities, category filters, and the contracts for outputs,
 * configurations and loaders, along with the built-in ones. A loader supplies a configuration,
 * which names an output class and says which messages reach it. Logger creates the output and
 * calls its Log for each accepted message.
 */
namespace Pelagon.FilteredLogger;

[Flags]
public enum Severity { None = 0, Info = 1, Warning = 2, Error = 4, All = 7 }

/// <summary>The log filter for one category: a namespace, class or method, given by its full name.</summary>
public sealed class CategoryConfig
{
    /// <summary>
    /// Sets bits 0 to 30, so it contains every severity.
    /// </summary>
    public const Severity EveryBit = (Severity)int.MaxValue;

    public string category = "";
    /// <summary>
    /// Applied after the configuration's TypeFilter, so a category can narrow that filter but not
    /// widen it.
    /// </summary>
    public Severity logTypeFilter = EveryBit;
    public uint minimumPriority;
    public bool readOnlyCategory;

    /// <summary>
    /// For info and error without warning, the result is 1 | 0 | 4 = 5.
    /// </summary>
    public static Severity EvaluateSeverityFilter(bool logInfo, bool logWarning, bool logError) =>
        (logInfo ? Severity.Info : 0) | (logWarning ? Severity.Warning : 0) | (logError ? Severity.Error : 0);

    /// <summary>
    /// Expects at least three flags, in the order info, warning, error.
    /// </summary>
    public static Severity EvaluateSeverityFilter(bool[] flags) => EvaluateSeverityFilter(flags[0], flags[1], flags[2]);
}

/// <summary>
/// Configurations with the same output type share one instance, which gets a message once for each
/// of them that accepts it. Calls can come from several threads.
/// </summary>
public interface ILoggerOutput
{
    void Log(object? message, uint priority, Severity severity, EngineObject? context = null);
}

public interface ILoggerOutputConfig
{
    IReadOnlyList<CategoryConfig>? Categories { get; }
    Severity TypeFilter { get; }
    Type? OutputProviderType { get; }
    bool DisableBuiltInOutput { get; }
}

public interface ILoggerOutputConfigLoader
{
    /// <summary>Raised with the new configuration and the old one.</summary>
    event Action<ILoggerOutputConfig?, ILoggerOutputConfig?>? LoggerOutputConfigChangedFrom;

    bool AutogenerateCategories { get; }

    ILoggerOutputConfig? Load();
}

public sealed class EngineOutput : ILoggerOutput
{
    public void Log(object? message, uint priority, Severity severity, EngineObject? context = null)
    {
        var text = context is null ? $"{message}" : $"{message} ({context.Name})";
        // Expects a single severity. A combination such as Info | Warning matches no branch and
        // writes nothing.
        if (severity == Severity.Info)
            EngineLog.Detail(text);
        else if (severity == Severity.Warning)
            EngineLog.Warning(text);
        else if (severity == Severity.Error)
            EngineLog.Error(text);
    }
}

public sealed class ConsoleOutput : ILoggerOutput
{
    public void Log(object? message, uint priority, Severity severity, EngineObject? context = null)
    {
        if (severity is Severity.Info or Severity.Warning or Severity.Error)
#pragma warning disable RS0030 // This class writes to the terminal on purpose.
            Console.WriteLine(message);
#pragma warning restore RS0030
    }
}

/// <summary>
/// The default configuration, which writes all messages to the engine's log. It is used until another configuration disables it.
/// </summary>
public sealed class BuiltInOutputConfig : ILoggerOutputConfig
{
    public IReadOnlyList<CategoryConfig>? Categories => null;
    public Severity TypeFilter => CategoryConfig.EveryBit;
    public Type OutputProviderType => typeof(EngineOutput);
    public bool DisableBuiltInOutput => false;
}

public sealed class BuiltInOutputConfigLoader : ILoggerOutputConfigLoader
{
    readonly BuiltInOutputConfig _config = new();

    /// <summary>
    /// This configuration doesn't change, so the event is never raised and subscribers needn't be
    /// stored.
    /// </summary>
    public event Action<ILoggerOutputConfig?, ILoggerOutputConfig?>? LoggerOutputConfigChangedFrom { add { } remove { } }

    public bool AutogenerateCategories => _config.Categories != null;

    /// <summary>
    /// Returns the same instance each time, because Logger finds configurations by reference.
    /// </summary>
    public ILoggerOutputConfig Load() => _config;
}
