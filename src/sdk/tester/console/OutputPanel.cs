/*
 * Keeps the live messages, the lines of an opened file, and a filtered copy of each. HandleLog
 * numbers a log line, stores it, filters it and passes it to the recording; GetList picks the list
 * to show from two states, live or file and filtered or not. Changes of filter or source go
 * through Filter, which rebuilds both copies. Setup and Teardown attach and detach the log
 * listener, while ShowIn connects the controls each time they are built.
 */
using Pelagon.Utility;

namespace Pelagon.TesterGUI;

/// <summary>
/// The console of the tester overlay. It collects the main thread's log messages, even while the
/// overlay is closed, and shows them or the lines of a log file.
/// </summary>
public sealed class OutputPanel
{
    const int FewestToThin = 30;

    readonly TesterGUIService _service;
    readonly MessageList _allMessages;
    /// <summary>
    /// It is trimmed by its own length, so it can still hold matches that have already left
    /// _allMessages.
    /// </summary>
    readonly MessageList _filteredMessages;
    /// <summary>
    /// Null means that the live messages are shown.
    /// </summary>
    MessageList? _fileMessages;
    MessageList _filteredFileMessages = new([]);
    string[] _filters = [];
    bool _isInverted;
    int _messageSequenceNumber;
    ConsoleList? _listView;
    LogRecording? _logWriter;

    public OutputPanel(TesterGUIService service)
    {
        var settings = (_service = service).ConfigNode.console;
        LineConfig = new ConsoleLineHandlerConfiguration(settings);
        _allMessages = new MessageList(settings.bufferLength, settings.bufferRemoveChunk);
        _filteredMessages = new MessageList(settings.bufferLength, settings.bufferRemoveChunk);
    }

    public ConsoleLineHandlerConfiguration LineConfig { get; }
    public bool AutoScroll { get; set; } = true;
    public bool LiveFeed => _fileMessages is null;
    public bool IsRecording => _logWriter is { IsRunning: true };

    /// <summary>
    /// The panel with the console's settings, which the "More" button opens. It is created anew each time the overlay opens.
    /// </summary>
    internal Foldout? ConsoleFoldout { get; set; }

    /// <summary>
    /// The SequenceNumber of the lowest visible message. Set it to 0 to scroll to the first message, or to int.MaxValue to scroll to the
    /// last.
    /// </summary>
    internal int LastShown { get; set; } = int.MaxValue;

    bool FiltersEnabled => _filters.Length > 0;

    public void Setup()
    {
        // With the overlay disabled nothing is collected, so a recording gets no live lines
        // either.
        if (!_service.ConfigNode.generalConfiguration.disableTesterGUI)
            EngineLog.Written += HandleLog;
        Core.SceneComponentHost?.ApplicationQuit += Finish;
    }

    public void Teardown()
    {
        EngineLog.Written -= HandleLog;
        Core.SceneComponentHost?.ApplicationQuit -= Finish;
        Finish();
    }

    public MessageList GetList() => (LiveFeed, FiltersEnabled) switch
    {
        (true, false) => _allMessages,
        (true, true) => _filteredMessages,
        (false, false) => _fileMessages!,
        (false, true) => _filteredFileMessages,
    };

    /// <summary>Updates all visible rows before the next frame is drawn.</summary>
    public void Refresh() => _listView?.IsStale = true;

    /// <summary>
    /// Only the live messages go: an opened file stays, and the numbering continues.
    /// </summary>
    public void Clear()
    {
        _allMessages.Clear();
        _filteredMessages.Clear();
        Refresh();
    }

    /// <summary>Removes the oldest two thirds of the messages. Returns false if there are too few messages.</summary>
    public bool ClearMost()
    {
        if (_allMessages.Count < FewestToThin)
            return false;
        // Of 31 messages, 2 * 31 / 3 = 20 are removed and the newest 11 stay.
        _allMessages.List.RemoveRange(0, 2 * _allMessages.Count / 3);
        Refresh();
        return true;
    }

    public void SetFilters(IEnumerable<string> filters, bool inverted)
    {
        (_filters, _isInverted) = ([.. filters], inverted);
        // The lists must be rebuilt first, because the status below counts the entries of
        // GetList().
        Filter();
        SetFrameVisible(FiltersEnabled);
        _service.DisplayStatus(FiltersEnabled
            ? $"Filtered {GetList().Count} vs {(_fileMessages ?? _allMessages).Count} ({string.Join(", ", _filters)})"
            : "Filters disabled. ");
    }

    public void StartLiveFeed()
    {
        (_fileMessages, LastShown) = (null, int.MaxValue);
        Filter();
        _service.DisplayStatus("Live feed started");
    }

    public void OpenFile(string path)
    {
        if (LogRecording.Read(path) is not { } lines)
            return;
        (_fileMessages, LastShown) = (new MessageList(lines), 0);
        // Filter leaves LastShown at 0 here, because LiveFeed is already false.
        Filter();
    }

    /// <param name="previous">Whether the file begins with the messages that the console already has.</param>
    public void StartRecordingLog(bool previous)
    {
        if (IsRecording)
        {
            _service.DisplayStatus("Already in record");
            return;
        }
        var earlier = previous ? _allMessages.List.ConvertAll(message => message.Message) : [];
        // The constructor catches file errors and leaves a recording that isn't running, so
        // IsRecording is asked again before success is reported.
        _logWriter = new LogRecording(previous ? "Log" : "Partial", earlier);
        if (IsRecording)
            _service.DisplayStatus($"Wrote {earlier.Count} messages to {_logWriter.FileName}, will carry on writing");
    }

    public void StopRecordingLog()
    {
        // The state is read before Dispose, which makes IsRecording false.
        _service.DisplayStatus(IsRecording ? "Stopped recording log." : "Was stopped already.");
        _logWriter?.Dispose();
    }

    /// <summary>
    /// Quitting and Teardown may both call this. The second call writes nothing, because a disposed
    /// recording ignores Write.
    /// </summary>
    public void Finish()
    {
        _logWriter?.Write("Log closed normally");
        _logWriter?.Dispose();
    }

    internal void ShowIn(UiRect area)
    {
        var content = UIStyles.Template(UIStyles.outputPanel).Instantiate(area).Transform;
        (_listView = content.GetInChildren<ConsoleList>()!).Panel = this;
        var autoScroll = content.Find("Auto Scroll").Get<Toggle>()!;
        autoScroll.Object.SetActive(_service.ConfigNode.displayConfiguration.showAutoScrollOnMain);
        // The toggle copies AutoScroll in each frame, so it also shows changes made elsewhere.
        // Setting it silently keeps this copying from raising Changed.
        autoScroll.EachFrame(_ => autoScroll.SetSilently(AutoScroll)).Changed.Add(isOn => AutoScroll = isOn);
        content.Find("More").Get<UiButton>()!.Clicked.Add(ToggleSettings);
        content.Find("Clear").Get<UiButton>()!.Clicked.Add(Clear);
    }

    void HandleLog(LogLine line)
    {
        var message = new ConsoleMessage(EngineLog.WithoutTags(line.Text), line.Type, ++_messageSequenceNumber);
        _allMessages.Add(message);
        if (FiltersEnabled && ShouldDisplayMessage(message))
            _filteredMessages.Add(message);
        // This comes before the check of LiveFeed, so recording goes on, unfiltered, while a file
        // is shown.
        _logWriter?.Write(message.Message);
        if (!LiveFeed)
            return;
        if (AutoScroll)
            LastShown = int.MaxValue;
        Refresh();
    }

    void SetFrameVisible(bool visible)
    {
        if (_listView)
            _listView.Transform.Parent!.SetBorderWidth(visible ? 2 : 0);
    }

    /// <summary>
    /// Normally one matching filter is enough to show a message; when inverted, one match hides it.
    /// Without filters the result would just be _isInverted, so callers check FiltersEnabled first.
    /// </summary>
    bool ShouldDisplayMessage(ConsoleMessage message) => _filters.Any(filter => LineConfig.Matches(message, filter)) != _isInverted;

    void Filter()
    {
        _filteredMessages.Clear();
        _filteredFileMessages = new MessageList([]);
        if (FiltersEnabled)
        {
            // AddRange on the inner list bypasses LimitedList.Add, so refilling neither trims the
            // list nor logs "List cleared".
            _filteredMessages.List.AddRange(_allMessages.List.Where(ShouldDisplayMessage));
            _filteredFileMessages.List.AddRange(_fileMessages?.List.Where(ShouldDisplayMessage) ?? []);
        }
        if (LiveFeed && AutoScroll)
            LastShown = int.MaxValue;
        Refresh();
    }

    void ToggleSettings()
    {
        if (!ConsoleFoldout || ConsoleFoldout.GetInParent<ScrollView>() is not { Content: { } column } tools)
        {
            Log.Error("[ TesterGUI:GetConsoleTop] Exception The console's settings panel is excluded.");
            return;
        }
        ConsoleFoldout.IsOpen = !ConsoleFoldout.IsOpen;
        // Opening or closing changes the heights, so the layout is computed at once; otherwise
        // ScrollTo could use the old positions.
        Layout.Now(column);
        tools.ScrollTo(ConsoleFoldout.Rect);
        LastShown = 0;
        Refresh();
    }
}
