/*
 * Holds the console's settings and turns a message into the text and colour of its row.
 * ConsoleFoldout changes the switches, and ConsoleList calls TextOf and ColorOf for each row that
 * it fills or measures. Neither method changes the message itself, so switching an option off
 * brings the full text back once the list is refreshed.
 */
namespace Pelagon.TesterGUI;

public sealed class ConsoleConfiguration
{
    public int bufferLength = 3000;
    public int bufferRemoveChunk = 100;

    /// <summary>Longer messages are cut off after this many characters. A negative value means no limit.</summary>
    public int maxMessageLen = 300;

    /// <summary>While colour filtering is on, each line gets the colour of the first enabled filter that matches it.</summary>
    public List<ColorFilterConfiguration> colorFilters =
    [
        new() { filterString = "NvsdkSelector", color = new(0.2f, 0.7f, 0.2f), enabled = false },
        new() { filterString = "Advertisements", color = new(0.6f, 0.4f, 0.8f), enabled = false },
        new() { filterString = "Engine", color = new(0.8f, 0.2f, 0.7f), enabled = false },
        new() { filterString = "CrossPromotion", color = new(0.6f, 0.4f, 0.4f), enabled = false },
        new() { filterString = "the", color = new(0.6f, 0.7f, 0.4f), enabled = false },
    ];

    public List<string> predefinedFilters = ["NvsdkSelector", "Advertisements", "CrossPromotion", "Engine", "error"];
}

public sealed class ColorFilterConfiguration
{
    public string filterString = "NvsdkSelector";
    public Color color = new(0, 1, 0);
    public bool enabled = true;
}

/// <summary>How the console displays its lines. Testers can change these values in the settings panel.</summary>
public sealed class ConsoleLineHandlerConfiguration(ConsoleConfiguration settings)
{
    public ConsoleConfiguration Settings => settings;
    public bool EnableColorFiltering { get; set; }
    public bool LineNumbers { get; set; }
    public bool CaseInsensitive { get; set; }
    public bool InvertFilter { get; set; }
    public bool UseMessageZoom { get; set; }
    public int ZoomStart { get; set; } = 20;
    public int ZoomLength { get; set; } = 200;

    /// <summary>
    /// An empty filter matches nothing here, although Contains would find an empty string in any
    /// text. InvertFilter isn't applied here.
    /// </summary>
    public bool Matches(ConsoleMessage message, string filter) =>
        filter != "" && message.Message.Contains(filter, CaseInsensitive ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal);

    /// <summary>
    /// The zoom replaces the length limit. With a start of 20 and a length of 200, it shows the
    /// characters at indexes 20 to 219, and a message of 20 characters or fewer gives empty
    /// brackets. Without the zoom, a limit of 300 leaves 300 characters whole and cuts 301.
    /// </summary>
    public string TextOf(ConsoleMessage message)
    {
        var text = message.Message;
        if (UseMessageZoom)
            text = $"〖  {string.Concat(text.Skip(ZoomStart).Take(ZoomLength))} 〗";
        else if (settings.maxMessageLen >= 0 && text.Length > settings.maxMessageLen)
            text = $"{text[..settings.maxMessageLen]} (log trimmed)";
        // The number is added last, so it doesn't count towards the limit or shift the zoom.
        return LineNumbers ? $"{message.SequenceNumber} {text}" : text;
    }

    /// <summary>
    /// The first arm takes all messages while colour filtering is on. Errors and warnings then lose
    /// their own colours, and a line that no enabled filter matches is dimmed.
    /// </summary>
    public Color ColorOf(ConsoleMessage message) => message.Type switch
    {
        _ when EnableColorFiltering =>
            settings.colorFilters.Find(filter => filter.enabled && Matches(message, filter.filterString))?.color ?? UIStyles.dimColor,
        LogType.Error => UIStyles.errorColor,
        LogType.Warning => UIStyles.warningColor,
        _ => UIStyles.normalColor,
    };
}
