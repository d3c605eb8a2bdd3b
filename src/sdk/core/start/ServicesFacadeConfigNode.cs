namespace Pelagon;

public class ServicesFacadeConfigNode : ConfigNode
{
    public const string ConfigKey = "servicesFacade";

    /// <summary>Under this path, the configuration can name the class of each service.</summary>
    public const string ServicesPath = "servicesFacade/servicesConfig/";

    public bool initializeCoreAutomatically = true;
    public string remoteConfigHandlerTypeName = "Pelagon.Initialization.PluginsRemoteConfigHandler";
    public bool waitForRemoteConfig;
    public ServicesConfig servicesConfig = new();

    /// <summary>Full names of service classes. The SDK starts even if one of these services fails.</summary>
    public List<string>? ignoredInitializationFailureTypes = [];

    public override string Key => ConfigKey;
}

public sealed class ModulesFacadeConfig : ServicesFacadeConfigNode;

public sealed class ServicesConfig
{
    public string assetsServiceType = "";
    public string advertsServiceType = "";
    public string audioServiceType = "";
    public string dataServiceType = "";
    public string localizationServiceType = "";
    public string loggerConfiguratorServiceType = "";
    public string pluginsServiceType = "";
    public string stateServiceType = "";
    public string storeServiceType = "";
    public string dateTimeServiceType = "";
}
