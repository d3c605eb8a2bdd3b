/*
 * Fetches a section of the store or the list of free prizes, and collects a free prize. A section
 * is handed to SaleService first and then to the caller's callback. The two commands for free
 * prizes store nothing themselves: they pass the caller the part of the answer it needs, and
 * CoinStorePopup decides what to do with it.
 */
using Vexo.App;

namespace Feature.Sales;

sealed class GetCoinStoreCommand(StoreType storeType) : HttpCommand
{
    Action<StoreData>? _callback;

    public override string FailureText => "Error getting coin store data, ex -> ";

    public override bool TellsRefusal => true;

    public GetCoinStoreCommand WithResponseCallback(Action<StoreData>? callback) => this.With(() => _callback = callback);

    protected override void InternalExecute()
    {
        // The section is sent as the name of the enum member, for example "CoinStore_SingleItems".
        // Renaming a member of StoreType therefore changes the request.
        var request = new RequestStoreItemData { storeItemId = $"{storeType}" };
        Post<StoreData>(HttpAPICommands.GET_STORE_PRIZES, request, HttpRequestType.Regular, OnResponse, canBeSendTwice: true);
    }

    void OnResponse(StoreData section)
    {
        // The type comes from the request, whatever the answer contained. It has to be set before
        // the section is passed on, because CoinStoreHandler files sections under their storeType.
        section.storeType = storeType;
        SaleService.Instance.OnSaleItemResponse(section);
        // This comes last, so that the caller runs only after SaleService has received the
        // section.
        _callback?.Invoke(section);
    }

    sealed class RequestStoreItemData : ConvertableObject
    {
        public string? storeItemId { get; init; }
    }
}

/// <summary>
/// As with sections, the location is sent as the name of the enum member, here "storePrize".
/// </summary>
sealed class GetFreePrizesCommand(GetFreePrizesCommand.FreePrizesSource prizesSource, Action<List<FreePrizesData>> onReceived)
    : SessionCommand<GetFreePrizesCommand.FreePrizesDataResponse>(
        nameof(GetFreePrizesCommand),
        HttpAPICommands.GET_FREE_PRIZES,
        new FreePrizesDataRequest { freePrizeLocation = $"{prizesSource}" })
{
    /// <summary>Where the free prizes are shown. The server uses the same names.</summary>
    public enum FreePrizesSource { None, storePrize }

    public override string FailureText => "Error 'OnHandleResponse', ex -> ";

    protected override void OnResponse(FreePrizesDataResponse answer) => onReceived(answer.freePrizes);

    sealed class FreePrizesDataRequest : ConvertableObject
    {
        public string? freePrizeLocation { get; init; }
    }

    internal sealed class FreePrizesDataResponse : ConvertableObject
    {
        public List<FreePrizesData> freePrizes { get; set; } = [];
    }
}

/// <summary>
/// Collects a free prize. <c>onCollected</c> gets the date from which the player can collect it again. The server sends the prize itself in
/// a separate message.
/// </summary>
sealed class CollectFreePrizesCommand(int freePrizeId, Action<DateTime> onCollected)
    : SessionCommand<CollectFreePrizesCommand.CollectFreePrizesDataResponse>(
        nameof(CollectFreePrizesCommand),
        HttpAPICommands.COLLECT_FREE_PRIZES,
        new CollectRewardRequest { freePrizeId = freePrizeId },
        HttpRequestType.Cached)
{
    public override string FailureText => "Error 'OnHandleResponse', ex -> ";

    protected override void OnResponse(CollectFreePrizesDataResponse answer) => onCollected(answer.collectAgainDate);

    sealed class CollectRewardRequest : ConvertableObject
    {
        public int freePrizeId { get; init; }
    }

    internal sealed class CollectFreePrizesDataResponse : ConvertableObject
    {
        public DateTime collectAgainDate { get; set; }
    }
}
