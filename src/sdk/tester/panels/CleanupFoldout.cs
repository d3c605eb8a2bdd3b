using Pelagon.Engine;

namespace Pelagon.TesterGUI;

public sealed class CleanupFoldout : ITesterGUIFoldout
{
    /// <summary>Raised after stored files or settings have been deleted, so that the app can restore what it needs.</summary>
    public static event Action? DataCleared;

    /// <summary>
    /// The name of the folder with the app's saves. This folder is kept when the rest of the persistent data folder is deleted.
    /// </summary>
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
