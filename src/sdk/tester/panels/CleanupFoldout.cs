using Pelagon.Engine;

namespace Pelagon.TesterGUI;

/// <summary>The blunt tools. None of them reaches the device key or the server's players, so the player's progress is safe.</summary>
public sealed class CleanupFoldout : ITesterGUIFoldout
{
    public string Name => "Cleanup";

    public void FillContent(IElementFactory factory)
    {
        factory.AddLabel(Application.PersistentDataPath);
        factory.AddConfirmation("Clear Persistent Data Path", () =>
        {
            factory.LogResult("Directory.Delete(PersistentDataPath, recursive: true). Restart to download the game's files again.");
            FileUtility.DeleteDirectory("", TargetDirectory.PersistentDataPath);
        });
        factory.AddConfirmation("Clear Stored Prefs", () =>
        {
            Settings.DeleteAll();
            factory.LogResult("StoredPrefs.DeleteAll() peformed");
        });
        factory.AddConfirmation("CrashTest", () =>
        {
            factory.LogResult("Starting crash test (Android only)");
            Log.Error("There is no crash reporter on a desktop, so nothing is crashed.");
        });
        factory.AddConfirmation("Quit", Device.Quit);
        factory.AddButton("Core Reinit", () =>
        {
            EngineLog.Info("Re-initializing Core");
            Core.Deinitialize(() => Core.Initialize());
        });
    }
}
