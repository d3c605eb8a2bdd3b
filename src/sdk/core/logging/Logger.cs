using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Pelagon.FilteredLogger;

/// <summary>
/// A message that hasn't been turned into text yet: an object, a function that builds the text, or a format with its arguments.
/// </summary>
public readonly ref struct MessageArgs(object? message, ReadOnlySpan<object?> parameters = default)
{
    readonly ReadOnlySpan<object?> _parameters = parameters;

    public object? Produce() => message switch
    {
        Func<string> builder => builder(),
        string format when !_parameters.IsEmpty => string.Format(CultureInfo.InvariantCulture, format, _parameters),
        _ => message,
    };
}

/// <summary>Sends each message to all outputs whose filter accepts it.</summary>
public sealed class Logger
{
    public const uint DefaultPriority = 0;

    readonly List<ILoggerOutputConfigLoader> _loaders;
    OutputConfiguration? _builtInOutputConfiguration;

    // The array is replaced, never changed, because other threads may log while the main thread changes the configuration.
    OutputConfiguration[] _outputConfigurations = [];

    public Logger(IEnumerable<Type> loaderTypes)
    {
        _loaders = [.. loaderTypes.Select(type => ReflectionUtility.CreateInstance(type)).OfType<ILoggerOutputConfigLoader>()];
        foreach (var loader in _loaders)
        {
            loader.LoggerOutputConfigChangedFrom += Replace;
            Replace(loader.Load(), null);
        }
        AutogenerateCategories |= _loaders.Count == 0;
        if (Array.Exists(_outputConfigurations, output => output.Config.DisableBuiltInOutput))
            Remove(_builtInOutputConfiguration);
    }

    /// <summary>If this is off, messages have no categories, and the filters for single categories don't apply.</summary>
    public bool AutogenerateCategories { get; set; }

    public OutputConfiguration? DefaultOutputConfiguration =>
        Array.Find(_outputConfigurations, each => each.Config.DisableBuiltInOutput) ?? _builtInOutputConfiguration;

    public void Log(MessageArgs message, uint priority, Severity severity, EngineObject? context = null)
    {
        List<string>? categories = null;
        foreach (var output in _outputConfigurations)
        {
            if (Accepts(output, priority, severity, ref categories))
                output.Output.Log(message.Produce(), priority, severity, context);
        }
    }

    public bool CanDisplayLog(uint priority, Severity severity) => CanDisplayLog(DefaultOutputConfiguration?.Config, priority, severity);

    /// <summary>Whether a message passes the filter of this configuration. True if the configuration hasn't been added.</summary>
    public bool CanDisplayLog(ILoggerOutputConfig? config, uint priority, Severity severity)
    {
        List<string>? categories = null;
        return Find(config) is not { } output || Accepts(output, priority, severity, ref categories);
    }

    public void AddConfig(ILoggerOutputConfig config)
    {
        if (Find(config) != null)
        {
            Warn("You are trying to load already loaded config.");
            return;
        }
        var shared = Array.Find(_outputConfigurations, each => each.Config.OutputProviderType == config.OutputProviderType)?.Output;
        var output = shared ?? ReflectionUtility.CreateInstance(config.OutputProviderType) as ILoggerOutput ?? new EngineOutput();
        var added = new OutputConfiguration(config, output, SortedCategories(config));
        if (config is BuiltInOutputConfig)
            _builtInOutputConfiguration ??= added;
        if (config.DisableBuiltInOutput)
            Remove(_builtInOutputConfiguration);
        _outputConfigurations = [.. _outputConfigurations, added];
    }

    public void RemoveConfig(ILoggerOutputConfig config)
    {
        if (Find(config) is not { } removed)
            return;
        Remove(removed);
        if (config.DisableBuiltInOutput && _builtInOutputConfiguration != null && DefaultOutputConfiguration == _builtInOutputConfiguration)
            _outputConfigurations = [.. _outputConfigurations, _builtInOutputConfiguration];
    }

    /// <summary>
    /// Returns the categories of the method that logs. For a method M of the class A.B.T, they are A, A.B, A.B.T and A.B.T.M.
    /// </summary>
    static List<string> GenerateCategoriesFromStack()
    {
        var caller = new StackTrace().GetFrames().Select(frame => frame.GetMethod())
            .FirstOrDefault(method => method?.DeclaringType is { } owner && owner != typeof(Logger) && owner != typeof(Log));
        if (caller?.DeclaringType is not { } type)
            return [];
        // The compiler moves lambdas and async methods to generated classes. The generated names
        // contain the original method's name in angle brackets.
        var operation = Bracketed(caller.Name);
        for (; type.Name.StartsWith('<') && type.DeclaringType != null; type = type.DeclaringType)
            operation ??= Bracketed(type.Name);
        var typeName = type.Name.Split('`')[0];
        string[] parts = type.Namespace is null ? [typeName] : [.. type.Namespace.Split('.'), typeName, operation ?? caller.Name];
        return [.. parts.Select((_, index) => string.Join('.', parts[..(index + 1)]))];
    }

    static string? Bracketed(string name) => Regex.Match(name, "^<+([^<>]+)>") is { Success: true } match ? match.Groups[1].Value : null;

    bool Accepts(OutputConfiguration output, uint priority, Severity severity, ref List<string>? categories)
    {
        if ((output.Config.TypeFilter & severity) == 0)
            return false;
        if (output.SortedCategories.Count == 0 || !AutogenerateCategories)
            return true;
        categories ??= GenerateCategoriesFromStack();
        foreach (var deepest in output.SortedCategories)
        {
            if (categories.Contains(deepest.category))
                return (deepest.logTypeFilter & severity) != 0 && deepest.minimumPriority <= priority;
        }
        return true;
    }

    List<CategoryConfig> SortedCategories(ILoggerOutputConfig config)
    {
        var byName = (config.Categories ?? []).OrderByDescending(each => each.category.Count('.')).GroupBy(each => each.category).ToList();
        if (byName.FindAll(same => same.Count() > 1) is [_, ..] duplicates)
        {
            Warn($"Output config '{config.GetType().FullName}' contains duplicate categories:\n"
                + string.Concat(duplicates.Select(same => same.Key + "\n"))
                + "First found category will be used and duplicates will be removed. "
                + "Remove duplicates from config to get rid of this warning.");
        }
        return byName.ConvertAll(same => same.First());
    }

    void Replace(ILoggerOutputConfig? newConfig, ILoggerOutputConfig? oldConfig)
    {
        if (oldConfig != null)
            RemoveConfig(oldConfig);
        if (newConfig != null)
            AddConfig(newConfig);
        AutogenerateCategories = _loaders.Exists(loader => loader.AutogenerateCategories);
    }

    void Warn(string text) => Log(new MessageArgs(text), DefaultPriority, Severity.Warning);

    OutputConfiguration? Find(ILoggerOutputConfig? config) => Array.Find(_outputConfigurations, output => output.Config == config);

    void Remove(OutputConfiguration? removed) => _outputConfigurations = Array.FindAll(_outputConfigurations, output => output != removed);

    /// <param name="SortedCategories">
    /// The filters for single categories, sorted from the most specific category to the most general one.
    /// </param>
    public sealed record OutputConfiguration(ILoggerOutputConfig Config, ILoggerOutput Output, List<CategoryConfig> SortedCategories);
}
