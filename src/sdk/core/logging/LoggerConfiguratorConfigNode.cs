/*
 * Holds the log's filter settings as configuration data and presents them to Logger as an
 * ILoggerOutputConfig. Current picks the settings for the kind of build, and the filter and output
 * type come from there. Logger reads TypeFilter for each message, but copies the categories only
 * when the configuration is added. A change to the categories therefore takes effect only after
 * the node is removed and added again.
 */
using Pelagon.FilteredLogger;

namespace Pelagon.FilteredLoggerConfigurator;

/// <summary>The log's filter settings in the configuration. Release builds and development builds have separate ones.</summary>
public class LoggerConfiguratorConfigNode : JsonConfigNode, ILoggerOutputConfig
{
    public const string ConfigKey = "Pelagon.FilteredLoggerConfigurator.LoggerConfiguratorConfigNode, LoggerConfigurator";

    /// <summary>
    /// Warning and Error give 2 | 4 = 6, so Info (1) is filtered out.
    /// </summary>
    public BuildFilterSettings releaseBuildFilterSettings = new(Severity.Warning | Severity.Error, autogenerate: false);
    public BuildFilterSettings devBuildFilterSettings = new();
    public BuildFilterSettings editorFilterSettings = new();
    public CategoryGroup predefinedCategories = new("Predefined Categories", disableCategoriesChanges: true);
    public List<CategoryConfig> customCategories = [];
    public List<CategoryGroup> groupedCategories = [];

    /// <summary>
    /// The order decides between duplicates. Logger sorts stably and keeps the first entry of each
    /// name, so predefined categories win over custom ones, and those win over grouped ones.
    /// </summary>
    public IReadOnlyList<CategoryConfig> Categories =>
        [.. predefinedCategories.categories, .. customCategories, .. groupedCategories.SelectMany(group => group.categories)];

    public BuildFilterSettings Current => Device.IsDebugBuild ? devBuildFilterSettings : releaseBuildFilterSettings;
    public Severity TypeFilter => Current.typeFilter;
    public Type? OutputProviderType => Current.OutputProviderType;
    public bool DisableBuiltInOutput => true;
}

public sealed class LoggerOutputConfig : LoggerConfiguratorConfigNode;

public sealed class BuildFilterSettings(Severity filter, bool autogenerate)
{
    /// <summary>
    /// The output class is stored by name and looked up again whenever OutputProviderType is read.
    /// </summary>
    [TypeSelector(typeof(ILoggerOutput))]
    public string outputType = typeof(EngineOutput).FullName!;
    public Severity typeFilter = filter;
    public bool autogenerateCategories = autogenerate;

    public BuildFilterSettings() : this(CategoryConfig.EveryBit, autogenerate: true) { }

    public Type? OutputProviderType
    {
        get => ReflectionUtility.GetTypeIncludingFormerNames(outputType);
        set => outputType = value?.FullName ?? "";
    }
}

public sealed class CategoryGroup
{
    public bool disableNameChanges;
    public bool disableCategoriesChanges;
    public string name = "New Group";
    public List<CategoryConfig> categories = [];

    public CategoryGroup() { }

    /// <summary>
    /// A group that is named here gets a fixed name; one made without arguments leaves both flags
    /// off.
    /// </summary>
    public CategoryGroup(string name, bool disableCategoriesChanges = false) =>
        (this.name, this.disableCategoriesChanges, disableNameChanges) = (name, disableCategoriesChanges, true);
}
