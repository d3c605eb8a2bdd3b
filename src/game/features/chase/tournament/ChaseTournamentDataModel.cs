/*
 * Keeps the latest fetched tournament, the latest stage progress and the latest finished result,
 * and answers the feature's questions about them. ChaseTournamentService writes into it from its
 * socket handlers and at login, and popups and panels read from it. Several getters prefer the
 * fetched response and fall back to the login data. Storing a response also updates the design and
 * then raises the static update event, which makes the service download images if the design is
 * new.
 */
using Vexo.Analytics;
using Vexo.App;
using Vexo.Services;

namespace Feature.ChaseTournament;

/// <summary>The data of the tournament. Until the tournament has been fetched, some of the data comes from the login's answer.</summary>
public sealed class ChaseTournamentDataModel
{
    const string _className = nameof(ChaseTournamentDataModel);
    const int LAST_ROUND_MAX_PRIZES_COUNT = 3;

    ChaseTournamentResponse? _chaseTournamentData;
    FinishTournamentData? _finishChaseTournamentData;
    FinishStageData? _finishStageData;
    int _eventDesignId = -1;
    bool _isNewEvent;

    public ChaseTournamentDataModel() => VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnRelogin);

    public static event Action? OnChaseTournamentDataUpdateEvent;

    public ChaseTournamentArt Art { get; private set; } = new();

    /// <summary>
    /// The order matters: the design step reads the end date from the stored response, and
    /// listeners of the event read both the response and the new-event flag.
    /// </summary>
    public void SetChaseTournamentData(ChaseTournamentResponse data)
    {
        _chaseTournamentData = data;
        SetEvenDesignData(data.eventDesignId);
        Guarded.Each(OnChaseTournamentDataUpdateEvent);
    }

    /// <summary>
    /// The tuple compares with the old id before overwriting it. From -1, a login with design 0
    /// counts as new; a fetched response with 0 then doesn't, so the tag isn't added twice.
    /// </summary>
    public void SetEvenDesignData(int eventDesignId, DateTime? tournamentEndDate = null)
    {
        (_isNewEvent, _eventDesignId) = (eventDesignId != _eventDesignId, eventDesignId);
        if (_isNewEvent && (tournamentEndDate ?? _chaseTournamentData?.endDate) is { } end)
            ClientEventManager.Instance.AddTag("New ChaseTournament", end);
    }

    public void SetFinishStageData(FinishStageData data)
    {
        _finishStageData = data;
        SetRank(data.playerRank?.rank ?? 0);
    }

    /// <summary>
    /// Passes the same response through SetChaseTournamentData again so that listeners hear of the
    /// new rank. The design id is unchanged then, so the new-event flag turns false. Without a
    /// fetched tournament the rank is dropped.
    /// </summary>
    public void SetRank(int rank)
    {
        if (_chaseTournamentData is not { } tournament)
            return;

        tournament.playerRank?.rank = rank;
        SetChaseTournamentData(tournament);
    }

    public void SetFinishedChaseTournamentData(FinishTournamentData data) => _finishChaseTournamentData = data;

    public bool IsChaseTournamentDataExist() => _chaseTournamentData != null;

    public bool IsNewEvent() => _isNewEvent;

    public ChaseTournamentResponse? GetChaseTournamentData() => Held(_chaseTournamentData, "data");

    public FinishStageData? GetFinishStageData() => Held(_finishStageData, "finish stage data");

    public FinishTournamentData? GetFinishChaseTournamentData() => Held(_finishChaseTournamentData, "data");

    public ChaseLoginData? GetChaseLoginData() => GameManager.GetUserData()?.chaseLoginData;

    public ChaseTournamentClientData? GetChaseTournamentClientData() => _chaseTournamentData?.clientData ?? GetChaseLoginData()?.clientData;

    public int GetEventDesignId() => _chaseTournamentData?.eventDesignId ?? GetChaseLoginData()?.eventDesignId ?? 0;

    /// <summary>
    /// The design id is an index into the design list. An index outside the list gives null, so
    /// callers need a fallback.
    /// </summary>
    public EventDesignData? GetEventDesignData() => GetChaseTournamentClientData()?.eventDesign?.ElementAtOrDefault(GetEventDesignId());

    public int GetBundleId() => GetEventDesignId() + 1;

    /// <summary>
    /// Besides being shown, this date tells the service whether another tournament has begun while
    /// progress was waiting for the board.
    /// </summary>
    public DateTime GetEndDate() => _chaseTournamentData?.endDate ?? GetChaseLoginData()?.chaseTournamentsEndDate ?? default;

    public ChaseTournamentLeaderBoard? GetPlayerRank() => _chaseTournamentData?.playerRank ?? GetChaseLoginData()?.chasePlayerRank;

    public string? GetPointsBalance() =>
        GetChaseTournamentData() is { } data ? $"{data.currentRoundPoints} / {data.totalRoundPointsToComplete}" : null;

    public string? GetRoundText() =>
        GetChaseTournamentData() is { } data ? $"{data.currentRound}/{data.numberOfTotalRounds} Rounds completed" : null;

    /// <summary>
    /// Null and lists of up to three prizes are returned as they are. With five, an error is logged
    /// and a new list of the first three is returned.
    /// </summary>
    public List<Message>? GetLastRoundPrizes()
    {
        var prizes = GetChaseTournamentData()?.lastRoundPrize;
        if (prizes is not { Count: > LAST_ROUND_MAX_PRIZES_COUNT })
            return prizes;

        VexoLog.LogError($"{_className}: There are more than {LAST_ROUND_MAX_PRIZES_COUNT} prizes in the last round!");
        return prizes[..LAST_ROUND_MAX_PRIZES_COUNT];
    }

    /// <summary>
    /// False for a null or an empty rounds list. The service empties the list on purpose when gifts
    /// were collected while the progress waited.
    /// </summary>
    public bool CanOpenWidget() => GetFinishStageData()?.chaseTournamentsRoundsListClientData is [_, ..];

    public int GetTaskPoints() => GetFinishStageData()?.totalPointsReceived ?? 0;

    public int GetFinishedEventDesignId() => GetFinishChaseTournamentData()?.eventDesignId ?? 0;

    public int GetFinishedEventBundleId() => GetFinishedEventDesignId() + 1;

    public EventDesignData? GetFinishEventDesignData() =>
        GetFinishChaseTournamentData()?.clientData?.eventDesign?.ElementAtOrDefault(GetFinishedEventDesignId());

    public string? GetCurrentUniqID() => GetFinishChaseTournamentData()?.uniqID;

    /// <summary>
    /// Logs a missing record but still returns null instead of throwing, so callers must handle
    /// null.
    /// </summary>
    static T? Held<T>(T? record, string what) where T : class
    {
        if (record == null)
            VexoLog.LogError($"{_className}: The chase tournament {what} is null");
        return record;
    }

    void OnRelogin()
    {
        _isNewEvent = false;
        // No design is held after a relogin, so the next login's design counts as new and its
        // images are downloaded into the fresh Art.
        _eventDesignId = -1;
        Art = new();
        _chaseTournamentData = null;
        _finishChaseTournamentData = null;
    }
}
