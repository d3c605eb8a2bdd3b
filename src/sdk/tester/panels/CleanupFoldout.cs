using Pelagon.Engine;

namespace Pelagon.TesterGUI;

/// <summary>
/// The panel for deleting stored data, quitting the app and restarting the SDK. It never deletes
/// the device key, the server's players or the app's saves.
/// </summary>
public sealed class CleanupFoldout : ITesterGUIFoldout
{
    /// <summary>
    /// Raised when the persistent data folder or the stored settings have been deleted, even if only in part. The app should then restore
    /// what it needs.
    /// </summary>
    public static event Action? DataCleared;

    /// <summary>The name of the folder with the app's saves. It lies in the persistent data folder, and is never deleted.</summary>
    public static string? SavesFolder { get; set; }

    public string Name => "Cleanup";

    public void FillContent(IElementFactory factory)
    {
        factory.AddLabel(Application.PersistentDataPath);
        factory.AddConfirmation("Clear Persistent Data Path", () => ClearData(factory));
        factory.AddConfirmation("Clear Stored Prefs", () =>
        {
            Settings.DeleteAll();
            factory.LogResult("StoredPrefs.DeleteAll() peformed");
            Guarded.Each(DataCleared);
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

    static void ClearData(IElementFactory factory)
    {
        factory.LogResult("Deleting all files and folders in PersistentDataPath, but for the saves");
        // Ends a running log recording, which would otherwise keep writing to a deleted file.
        ElementFactory.Service?.Console.Finish();
        var folder = new DirectoryInfo(Application.PersistentDataPath);
        foreach (var entry in folder.Exists ? folder.GetFileSystemInfos() : [])
        {
            if (entry.Name != SavesFolder)
                Guarded.Run(entry, Delete);
        }
        Guarded.Each(DataCleared);
    }

    static void Delete(FileSystemInfo entry)
    {
        if (entry is DirectoryInfo folder)
            folder.Delete(recursive: true);
        else
            entry.Delete();
    }
}
