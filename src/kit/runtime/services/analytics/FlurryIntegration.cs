/*
 * Passes events to a third-party library by calling its operations by name. Initialize has to run
 * first: it looks up the library and starts it with the API key, or makes the adapter inactive if
 * either is missing.
 */
namespace Zentro.Analytics;

/// <summary>An analytics adapter whose library isn't part of the build, so it is never started.</summary>
public sealed class FlurryIntegration : AnalyticIntegration
{
    const string API_INIT = "Initialize";
    const string API_EVENT_EMPTY = "EventEmpty";
    const string API_EVENT_SEGMENTS = "EventSegments";

    public string? ApiKey_iOS = "";
    public string? ApiKey_Android = "";

    /// <summary>
    /// Null until Initialize finds the library. Until then, both Event methods do nothing.
    /// </summary>
    ThirdPartyAPI? api;

    public override string GetName() => "Flurry";

    public override bool HasAllNecessarySDK() => false;

    /// <summary>
    /// Gives the Android key, in line with AdIntegration.GetPlatform. The iOS key is still saved
    /// and loaded.
    /// </summary>
    public string? GetApiKey() => ApiKey_Android;

    public override void Initialize()
    {
        // Registers the adapter before the checks, so it stays in the list even when it is
        // switched off below.
        base.Initialize();
        api = ThirdPartyAPI.Get(GetName());
        if (api is null || string.IsNullOrEmpty(GetApiKey()))
            active = false;
        else
            api.Call(API_INIT, GetApiKey());
    }

    public override void Event(string eventName) => api?.Call(API_EVENT_EMPTY, eventName);

    public override void Event(string eventName, params Segment[] segments) => api?.Call(API_EVENT_SEGMENTS, eventName, ToTexts(segments));

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("androidKey", ApiKey_Android);
        writer.Write("iOSKey", ApiKey_iOS);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("androidKey", ref ApiKey_Android);
        reader.Read("iOSKey", ref ApiKey_iOS);
    }
}
