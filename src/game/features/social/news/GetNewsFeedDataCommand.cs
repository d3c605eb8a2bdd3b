/*
 * Posts to one of two server commands and hands the received history to a callback. The caller
 * must choose with GetAllHistoryItems or GetOnlyAttackedHistoryItems before executing; otherwise
 * InternalExecute logs an error and takes the failure path.
 */
using Vexo.App;

namespace Feature.Location;

/// <summary>Fetches the raids of other players on this player's village.</summary>
public sealed class GetNewsFeedDataCommand : HttpCommand
{
    const string _commandName = nameof(GetNewsFeedDataCommand);

    Action<NewsFeedHistory>? _onResponseCallback;
    string? _httpCommand;

    public sealed class NewsFeedHistory : ConvertableObject
    {
        /// <summary>
        /// The setter turns null into an empty list, so readers can loop over it without a check.
        /// </summary>
        public List<NewsFeedService.NewsFeedMessage> userHistory { get; set => field = value ?? []; } = [];
    }

    public override bool TellsRefusal => true;

    /// <summary>
    /// The callback may be null, and the answer is then dropped.
    /// </summary>
    public GetNewsFeedDataCommand WithResponseCallback(Action<NewsFeedHistory>? callback) =>
        this.With(() => _onResponseCallback = callback);

    public GetNewsFeedDataCommand GetAllHistoryItems() => From(HttpAPICommands.GET_NEWS_FEED_DATA);

    /// <summary>Fetches only the raids for which the player can still take revenge.</summary>
    public GetNewsFeedDataCommand GetOnlyAttackedHistoryItems() => From(HttpAPICommands.GET_ATTACK_REVENGE_TARGETS);

    protected override void InternalExecute()
    {
        if (_httpCommand != null)
        {
            Post<NewsFeedHistory>(_httpCommand, null, HttpRequestType.Cached, history => _onResponseCallback?.Invoke(history));
            return;
        }

        VexoLog.LogError($"{_commandName}: Can't init command without setting _httpCommand!");
        HandleFailedResponse();
    }

    /// <summary>
    /// Returns the command itself for chaining. If both choices are made, the last one counts.
    /// </summary>
    GetNewsFeedDataCommand From(string path)
    {
        _httpCommand = path;
        return this;
    }
}
