/*
 * Keeps a queue of completed collections, in which each entry goes from null to its granted prizes
 * and is then removed. HandleCompletedCollections adds ids, SendNextUnpaid requests the prizes of
 * the first unpaid one, and OnAnswer stores or drops the entry. This class doesn't go on to the
 * next id by itself: it calls the onAnswered callback after an answer, or some seconds after a
 * failure, and leaves the next step to its owner. The owner reads granted prizes with
 * GetCompletedCollectionData and takes them out with RemoveCollectionData.
 */
using Vexo.App;
using Vexo.Services;

namespace Feature.CollectionsAlbum;

/// <summary>Requests the prizes of the completed collections, one collection at a time, and keeps them until they can be shown.</summary>
public sealed class CompletedCollectionsHandler : IPrizeMessageSubscriber
{
    const float RetrySeconds = 5;

    /// <summary>The completed collections by id. A value is null until the server has granted the prizes of that collection.</summary>
    readonly OrderedDictionary<int, CollectionCompletedPopupData?> _collectionsCompletedDictionary = [];
    readonly Action _onAnswered;
    /// <summary>
    /// True from sending a request until its answer or failure, which keeps the requests one at a
    /// time.
    /// </summary>
    bool _isWaitingForResponse;

    public CompletedCollectionsHandler(Action onAnswered)
    {
        _onAnswered = onAnswered;
        PrizeMessageService.Instance.SubscribeForMessages(this);
    }

    public sealed record CollectionCompletedPopupData(int collectionId, List<Message> rewardMessages);

    /// <summary>
    /// Without an album design the comparison is null == true, which is false, so no message is
    /// claimed.
    /// </summary>
    public bool CanHandlePrize(Message message) =>
        GameManager.GetCollectionsAlbumDesign()?.couponSources.Contains(message.couponSource) == true;

    // The pushed prize is ignored, because the answer to SEND_COMPLETED_COLLECTION contains it too.
    public void HandlePrize(Message message) { }

    public void HandleCompletedCollections(IEnumerable<int> ids)
    {
        // An id that is already listed keeps its value, so prizes that were granted but not shown
        // yet aren't overwritten by null.
        foreach (var id in ids)
            _collectionsCompletedDictionary.TryAdd(id, null);
    }

    /// <summary>The first collection whose prizes have been granted but not shown yet. Null if there is none.</summary>
    public CollectionCompletedPopupData? GetCompletedCollectionData() =>
        _collectionsCompletedDictionary.Values.FirstOrDefault(paid => paid != null);

    public void RemoveCollectionData(int collectionId) => _collectionsCompletedDictionary.Remove(collectionId);

    public void SendNextUnpaid()
    {
        // If no entry is unpaid, the default pair has the key 0, which the check below takes as
        // "nothing to send". Ids must therefore be positive. With 4 paid and 7 still null, this
        // finds 7.
        var id = _collectionsCompletedDictionary.FirstOrDefault(entry => entry.Value == null).Key;
        if (!_isWaitingForResponse && id > 0)
            SendCompletedCollectionToServer(id);
    }

    public void Clear()
    {
        _collectionsCompletedDictionary.Clear();
        _isWaitingForResponse = false;
    }

    void SendCompletedCollectionToServer(int id)
    {
        _isWaitingForResponse = true;
        var session = LoginSession.Current;
        var request = new CompletedCollectionRequest { collectionId = id };
        new SessionCommand<CompletedCollectionResponse>(
                nameof(CompletedCollectionsHandler), HttpAPICommands.SEND_COMPLETED_COLLECTION, request, HttpRequestType.Cached)
        {
            FailureText = "Error sending completed collection id, ex -> ",
            RefusalText = $"Error sending completed collection id -> {id}, ex -> ",
            IsAwaited = false,
        }
            .WithResponseCallback(answer => OnAnswer(id, answer))
            .WithFailedResponseCallback(() =>
            {
                // The entry stays null after a failure, so a later SendNextUnpaid can request it
                // again. The delay keeps repeated failures from following each other at once, and
                // the callback is bound to the session in which the request was sent.
                _isWaitingForResponse = false;
                Jobs.After(RetrySeconds, session.Guard(_onAnswered));
            })
            .Execute();
    }

    void OnAnswer(int id, CompletedCollectionResponse answer)
    {
        _isWaitingForResponse = false;
        // Only a success with at least one message counts as granted. A refusal, or a null or
        // empty list, removes the id, unless prizes are already stored for it; otherwise it would
        // be requested again and again.
        if (answer is { isSuccess: true, messages: [_, ..] prizes })
        {
            prizes.ForEach(prize => prize.AwaitLanding());
            _collectionsCompletedDictionary[id] = new CollectionCompletedPopupData(id, prizes);
        }
        else if (_collectionsCompletedDictionary.GetValueOrDefault(id) == null)
            _collectionsCompletedDictionary.Remove(id);
        // Called last, so that the owner sees the updated entry and can send the next request.
        _onAnswered();
    }

    sealed class CompletedCollectionRequest : ConvertableObject
    {
        public int collectionId { get; init; }
    }

    sealed class CompletedCollectionResponse : ConvertableObject
    {
        public bool isSuccess { get; set; }
        public List<Message>? messages { get; set; }
    }
}
