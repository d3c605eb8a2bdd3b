/*
 * Connects the configuration to the logger. Logger creates the loader by reflection, subscribes to
 * its event and calls Load, which keeps the node in a static property. The service has no work of
 * its own and only exposes that node, which is null until Load has found one.
 */
using Pelagon.FilteredLogger;

namespace Pelagon.FilteredLoggerConfigurator;

[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "loggerConfiguratorServiceType",
    "Pelagon.FilteredLoggerConfigurator.LoggerConfiguratorService")]
[ServiceInitializationConfiguration(true)]
public interface ILoggerConfiguratorService : ICoreService
{
    LoggerConfiguratorConfigNode? LoggerOutputConfig { get; }
}

[RequiredServices, FormerlyKnownAs("FilteredLoggerConfigurator.LoggerConfigurator")]
public sealed class LoggerConfiguratorService : AsyncCoreService, ILoggerConfiguratorService
{
    public LoggerConfiguratorConfigNode? LoggerOutputConfig => LoggerConfiguratorOutputLoader.Node;

    protected override void Initialize(Action<bool> callback) => callback(true);

    protected override void Deinitialize(Action callback) => callback();
}

/// <summary>Passes the log's filter settings from the configuration to the logger, and again whenever a patch has changed them.</summary>
public sealed class LoggerConfiguratorOutputLoader : ILoggerOutputConfigLoader
{
    public event Action<ILoggerOutputConfig?, ILoggerOutputConfig?>? LoggerOutputConfigChangedFrom;

    public static LoggerConfiguratorConfigNode? Node { get; private set; }

    public bool AutogenerateCategories => Node?.Current.autogenerateCategories ?? false;

    public ILoggerOutputConfig? Load()
    {
        // Detach from the old node before it is replaced, so that repeated loading doesn't leave a
        // second subscription behind.
        Node?.UpdatedExternally -= OnPatched;
        var config = ConfigTools.LoadConfig();
        Node = config.ContainsPropertyTreeKey(LoggerConfiguratorConfigNode.ConfigKey)
            ? config.GetConfigNode<LoggerConfiguratorConfigNode>(LoggerConfiguratorConfigNode.ConfigKey)
            : null;
        Node?.UpdatedExternally += OnPatched;
        return Node;
    }

    /// <summary>
    /// The same node is passed as new and old on purpose. Logger removes it and adds it again,
    /// which makes it read the categories and output type anew. Adding alone would only log a
    /// warning.
    /// </summary>
    void OnPatched() => LoggerOutputConfigChangedFrom?.Invoke(Node, Node);
}
