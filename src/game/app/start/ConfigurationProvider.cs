/*
 * Downloads the XML configuration of the chosen environment and hands its values to GameManager.
 * Initialize settles the environment, starts the first fetch and listens for relogins.
 * GetRemoteConfig waits for the host and builds the address, and GetRemoteConfiguration sends the
 * request and schedules itself again if the answer is missing or unusable. The requests share
 * _fetch and _retry, so that a newer one replaces an older one.
 */
using System.Xml;
using System.Xml.Linq;

namespace Vexo.App;

/// <summary>
/// At the start and at every relogin, fetches the configuration file, which names the servers. Tries again until the file arrives.
/// </summary>
public sealed class ConfigurationProvider
{
    internal const string EnvironmentKey = "Environment";
    internal const string HttpHostKey = "httpHost";

    const string POST_FIX_URL = "/{0}/config.xml";
    const float RetrySeconds = 5;

    JobHandle? _retry;
    int _fetch;

    public enum Environment { NONE = -1, Production, Stage }

    /// <summary>
    /// The address of the server that has the configuration. It is a task because the game may start that server itself: the task ends when
    /// the server is listening.
    /// </summary>
    public static Task<Uri> ContentHost { get; set; } = new TaskCompletionSource<Uri>().Task;

    public void Initialize()
    {
        var saved = GetSavedEnvironment();
        GameManager.ChangeEnvironment(saved);
        // Read back, because the environment in use can differ from the saved one. If nothing
        // valid was saved, the one in use is stored below. With NONE, nothing is fetched and
        // relogins are ignored.
        var current = GameManager.CurrentEnvironment;
        VexoLog.Log($"ConfigurationProvider: CurrentEnvironment is set as {current.ToString().Bold()}");
        if (current == Environment.NONE)
            return;

        GetRemoteConfig(current).Forget();
        if (saved == Environment.NONE)
            GameManager.SaveEnvironment(current);
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnForceReloginEventHandler);
    }

    /// <summary>The base address of the configuration for each environment. Empty until <see cref="ContentHost"/> is known.</summary>
    public static Dictionary<Environment, string> GetEnvironmentsUrls()
    {
        if (!ContentHost.IsCompletedSuccessfully)
            return [];

        var url = Utils.CombineUrl(ContentHost.Result.AbsoluteUri, "gtid");
        return new() { [Environment.Production] = url, [Environment.Stage] = url };
    }

    public static Environment GetSavedEnvironment()
    {
        var saved = (Environment)Settings.GetInt(EnvironmentKey, (int)Environment.NONE);
        // A stored number without a member, such as 7, counts as nothing saved.
        return Enum.IsDefined(saved) ? saved : Environment.NONE;
    }

    void OnForceReloginEventHandler() => GetRemoteConfig(GameManager.CurrentEnvironment).Forget();

    async Task GetRemoteConfig(Environment environment)
    {
        // This waits for the task that is set at this moment. The initial task never ends, so
        // ContentHost must be set before Initialize is called.
        await ContentHost;
        // The member's name becomes part of the address, so renaming it changes the path. Stage
        // with version 1.2 ends in "/Stage/1.2/config.xml".
        if (GetEnvironmentsUrls().TryGetValue(environment, out var url))
            GetRemoteConfiguration($"{url}/{environment}{string.Format(POST_FIX_URL, GameManager.GetVersion())}");
    }

    // The answer to an older request is ignored, because it would start a second login.
    void GetRemoteConfiguration(string configURL)
    {
        // If a relogin starts request 2 while request 1 is running, the answer to 1 finds _fetch
        // at 2 and is dropped. Killing _retry does the same for a repeat that is still waiting.
        var fetch = ++_fetch;
        _retry?.Kill();
        var slowNotice = Jobs.After(HttpProvider.SlowConnectionDelay, () => HttpProvider.Show(ConnectionNotice.SlowConnection));
        VexoLog.Log($"ConfigurationProvider: Requesting ConfigurationData from URL -> {configURL}");
        new ExternalHttpCommand()
            .WithURL(configURL)
            .WithDisableCache(true)
            .WithResponseCallback(response => Ended(response.Text))
            .WithFailedResponseCallback(() => Ended(null))
            .Execute();

        void Ended(string? data)
        {
            // Stopped even for an outdated answer, because each request has its own notice.
            slowNotice.Kill();
            if (fetch != _fetch || (data != null && AssignConfigurationData(data)))
                return;

            HttpProvider.Show(ConnectionNotice.ConnectionLost);
            _retry = Jobs.After(RetrySeconds, () => GetRemoteConfiguration(configURL));
        }
    }

    static bool AssignConfigurationData(string data)
    {
        VexoLog.Log("ConfigurationProvider: Received new ConfigurationData!");
        var values = ReadValues(data);
        // Catches an answer that arrived but isn't the configuration, such as an error page.
        // Returning false makes the caller try again.
        if (!values.ContainsKey(HttpHostKey))
        {
            VexoLog.LogError("ConfigurationProvider: The answer is no configuration, it names no game server!");
            return false;
        }

        GameManager.SetAppConfiguration(values);
        return true;
    }

    /// <summary>
    /// Takes the direct children of the root, keyed by name without namespace. If a name occurs
    /// twice, the first element stays. The text is parsed completely before the loop starts, so
    /// empty or malformed XML gives an empty dictionary and not a partial one.
    /// </summary>
    internal static Dictionary<string, XElement> ReadValues(string data)
    {
        Dictionary<string, XElement> values = [];
        try
        {
            using var reader = XmlReader.Create(new StringReader(data));
            foreach (var element in XElement.Load(reader).Elements())
            {
                if (!values.TryAdd(element.Name.LocalName, element))
                {
                    VexoLog.LogError($"ConfigurationProvider: config XML file already contains key of -> <{element.Name}>, "
                        + "can't add duplicate keys to configurationDictionary!");
                }
            }
        }
        catch (XmlException exception)
        {
            VexoLog.LogError($"ConfigurationProvider: config XML file is not well-formed -> {exception.Message}");
        }

        return values;
    }
}
