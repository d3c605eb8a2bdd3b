/*
 * Builds the overlay panel that starts and stops log recordings and lists the *.log files below
 * the application's data folder. Its buttons keep no state: they call the OutputPanel, and their
 * conditions are asked again in each frame in which they are shown, so they also follow a
 * recording that a write error ends. A click on a file replaces the live view until the live feed
 * is started again.
 */
using Pelagon.Engine;
using Pelagon.Utility;

namespace Pelagon.TesterGUI;

/// <summary>
/// The panel for recording log messages to files, and for showing these files in the console in place of the live messages.
/// </summary>
public sealed class ConsoleLogReplayFoldout : ITesterGUIFoldout
{
    const string RecordAllButtonLabel = "Save current and record";
    const string RecordButtonLabel = "Record from now on";
    const string StopButtonLabel = "Stop and back to live";
    const string LogMarkerButtonLabel = "Log a marker";
    const string StartedWritingLog = "Started writing log";
    const int ManyFiles = 10;
    const int LongName = 20;

    public string Name => "Console Log Files";

    public void FillContent(IElementFactory factory)
    {
        var console = ElementFactory.Service!.Console;
        factory.AddLabel("Record control");
        AddButton(RecordAllButtonLabel, () => Record(previous: true), () => !console.IsRecording, UIStyles.confirmButton);
        AddButton(RecordButtonLabel, () => Record(previous: false), () => !console.IsRecording, UIStyles.confirmButton);
        // The combined delegate runs in order: the recording stops, then the view returns to the
        // live messages, even if a file was shown.
        AddButton(StopButtonLabel, (Action)console.StopRecordingLog + console.StartLiveFeed, () => console.IsRecording);
        AddButton(LogMarkerButtonLabel, () => EngineLog.Info($"[Manual log marker placed] {Clock.LocalNow}"), () => console.IsRecording);
        AddButton("Switch to live console", console.StartLiveFeed, () => !console.LiveFeed, UIStyles.cancelButton);
        AddFiles(factory, console);

        void AddButton(string label, Action click, Func<bool> isEnabled, string style = UIStyles.button) =>
            factory.Add(factory.GetButton(label, click, style)).EnabledWhile(isEnabled);

        void Record(bool previous)
        {
            console.StartRecordingLog(previous);
            // Opening the file may have failed, so the state is checked first. The line reaches
            // the file through the console's log listener, after any earlier messages.
            if (console.IsRecording)
                EngineLog.Info(StartedWritingLog);
        }
    }

    static void AddFiles(IElementFactory factory, OutputPanel console)
    {
        var (folder, foldout) = (Application.PersistentDataPath, factory.AddSubFoldout("Log files"));
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true };
        // GetFiles would throw if the folder didn't exist.
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.log", everywhere) : [];
        foreach (var path in files)
        {
            var button = foldout.Add(factory.GetButton(Path.GetFileName(path), () =>
            {
                ElementFactory.Service?.DisplayStatus($"Loading {path}");
                console.OpenFile(path);
            }));
            button.GetInChildren<Label>()!.SetFontSize(button.Name.Length > LongName ? 9 : 11);
        }
        foldout.Add(factory.GetLabel($"Found {files.Length} *.log files in {folder}"));
        // Nine files leave the list open; ten close it.
        foldout.IsOpen = files.Length < ManyFiles;
    }
}
