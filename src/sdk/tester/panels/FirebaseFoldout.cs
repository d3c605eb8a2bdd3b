/*
 * Sends a sample analytics event and fetches the remote configuration. Both buttons look up their
 * service at each press, so a service registered after the panel was filled is found too.
 */
using Pelagon.Firebase;

namespace Pelagon.TesterGUI.NVSDK;

public sealed class FirebaseFoldout : ITesterGUIFoldout
{
    public string Name => "Firebase";

    public void FillContent(IElementFactory factory)
    {
        factory.AddButton("Test Event", () => SendTestEvent(factory));
        factory.AddButton("Fetch Remote Config", () => Fetch(factory));
    }

    static void SendTestEvent(IElementFactory factory)
    {
        var analytics = Core.GetService<IFirebaseService>();
        // The labels are added before the event is sent, and also if there is no service. They
        // repeat the event's values by hand, so change them together with the dictionary below.
        factory.AddLabel($"GetService<IFirebaseService>() found: {analytics != null}");
        factory.AddLabel("keyA = 1.0f, keyB = \"val2\", keyC = 15");
        factory.AddLabel("LogEvent(\"testEvent\", parameters)");
        analytics?.LogEvent("testEvent", new Dictionary<string, object?> { ["keyA"] = 1f, ["keyB"] = "val2", ["keyC"] = 15 });
    }

    static void Fetch(IElementFactory factory)
    {
        if (Core.GetService<IFirebaseRemoteConfigService>() is not { } remote)
        {
            EngineLog.Info("No FirebaseRemoteConfig");
            return;
        }
        remote.FetchRemoteConfig(Received, () => EngineLog.Info("[FirebaseTester]: Fetch failed"));
        // Reports only that the fetch was requested. Whether it succeeded is told in the log, by
        // one of the two callbacks.
        factory.LogResult("FetchRemoteConfig(success, failure)");
    }

    static void Received(IReadOnlyDictionary<string, string> values)
    {
        EngineLog.Info("[FirebaseTester]: Config Received :\n");
        foreach (var (key, value) in values)
            EngineLog.Info($"Firebase: {key}={value}");
    }
}
