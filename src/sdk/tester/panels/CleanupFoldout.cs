using Pelagon.Engine;

namespace Pelagon.TesterGUI;

/// <summary>The blunt tools. None of them reaches the device key, the server's players or the app's saves.</summary>
public sealed class CleanupFoldout : ITesterGUIFoldout
{
    /// <summary>The persistent folder, in part perhaps, or the prefs are empty: the app should fetch again what it kept there.</summary>
    public static event Action? DataCleared;

    /// <summary>The name of the app's folder of saves in the persistent folder. It is never cleared.</summary>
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
        // It would go on writing into a file that nobody can find.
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
