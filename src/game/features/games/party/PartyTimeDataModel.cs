/*
 * Keeps the date of the next gift and defines the data exchanged with the server. Both fresh data
 * and the answer to a collected gift lead to SetNextCollectTime, which stores the date and raises
 * UpdateTimeData. Whether the event is finished is kept separately in the user data, because the
 * stored date can't tell "finished" from "available now".
 */
using Vexo.Analytics;
using Vexo.App;
using Vexo.Services;

namespace Feature.PartyTime;

public sealed class PartyTimeData : ConvertableObject
{
    public bool isCollectAvailable { get; set; }
    public DateTime? nextCollectDate { get; set; }
    public int collectIndex { get; set; }
    public int stageIndex { get; set; }
    public int numberOfStages { get; set; }
}

public sealed class CollectPartyTimePrizeRequest : ConvertableObject
{
    public int collectIndex { get; set; }
}

public sealed class CollectPartyTimePrizeResponse : ConvertableObject
{
    /// <summary>The prizes of the gifts that the player has not picked: one list for each gift, from left to right.</summary>
    public List<List<Message>> availablePrizeDataNotCollected { get; set; } = [];
    public DateTime? nextCollectDate { get; set; }
    public List<Message> availablePrizeDataCollected { get; set; } = [];
    /// <summary>
    /// The position of the picked gift, from 0 on the left, by which the popup finds it.
    /// </summary>
    public int collectIndex { get; set; }
    public bool isLastRound { get; set; }
    public int stageIndex { get; set; }
    public int numberOfStages { get; set; }
}

public sealed class PartyTimeDataModel
{
    DateTime _nextDate;

    public event Action? UpdateTimeData;

    /// <summary>No gift can be picked before this date.</summary>
    public DateTime GetNextCollectDate() => _nextDate;

    public void SetNextCollectTime(DateTime? date)
    {
        // Null becomes the earliest possible date, so a comparison with the current time counts
        // the gift as due.
        _nextDate = date ?? default;
        Guarded.Each(UpdateTimeData);
    }

    /// <summary>
    /// A missing date alone doesn't finish the event: with isCollectAvailable true and no
    /// nextCollectDate, a gift is still waiting.
    /// </summary>
    public void SetPartyTimeData(PartyTimeData data)
    {
        // SetCollectPrizeResponse sets isCompletedPartyTime too, but isn't called if the answer for the last gift was lost.
        GameManager.GetUserData()!.isCompletedPartyTime = data is { isCollectAvailable: false, nextCollectDate: null };
        // Raises UpdateTimeData, so isCompletedPartyTime is set before it, and listeners find both
        // values up to date.
        SetNextCollectTime(data.nextCollectDate);
        if (!data.isCollectAvailable)
            return;

        ClientEventManager.Instance.AddTag("PartyTime collect available stageIndex", data.stageIndex);
        if (data.nextCollectDate is { } next)
            ClientEventManager.Instance.AddTag("PartyTime collect available nextCollectDate", next);
    }

    public void SetCollectPrizeResponse(CollectPartyTimePrizeResponse response)
    {
        GameManager.GetUserData()!.isCompletedPartyTime = response.isLastRound;
        SetNextCollectTime(response.nextCollectDate);
        ClientEventManager.Instance.AddTag("PartyTime collected index", response.stageIndex);
        ClientEventManager.Instance.AddTag("PartyTime collected next date", response.nextCollectDate);
    }
}
