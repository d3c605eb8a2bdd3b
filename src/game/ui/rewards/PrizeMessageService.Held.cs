using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Vexo.Services;

public sealed partial class PrizeMessageService
{
    readonly OrderedDictionary<int, Message> _messagesDictionary = [];
    readonly HashSet<string?> _unclaimedSources = [];
    long _playerId = -1;

    /// <summary>
    /// Call this for each source whose prizes belong in the collect popup. For a prize from any other source, an error is logged if no
    /// subscriber takes it.
    /// </summary>
    public void ShowInCollectPopup(string couponSource) => _unclaimedSources.Add(couponSource);

    /// <summary>Whether a prize of this type is waiting to be shown in the collect popup.</summary>
    public bool IsAboutToShow(AvailablePrizes giftType) => _messagesDictionary.Values.Any(held => held.giftType == giftType);

    /// <summary>
    /// Opens the collect popup with all waiting prizes of this source. No move starts until they are collected; then the callback runs. If
    /// no such prize is waiting, nothing happens, and the callback never runs.
    /// </summary>
    public void CheckForPrizesByCouponSource(string couponSource, Action? callback = null)
    {
        Message[] messages = [.. _messagesDictionary.Values.Where(held => held.couponSource == couponSource)];
        if (messages.Length == 0)
            return;

        foreach (var message in messages)
            _messagesDictionary.Remove(message.id);
        new ShowGenericCollectPrizesExperiencePopupCommand(messages)
            .WithEndedCallback(MatchManager.Instance.HoldBoard() + callback)
            .Execute();
    }

    void Hold(Message message)
    {
        if (_messagesDictionary.TryAdd(message.id, message))
            ShowWhenPlayerIsFree(message);
        else
            VexoLog.LogError($"{_className}: {nameof(_messagesDictionary)} already contains message with id -> {message.id}!");
    }

    void ShowWhenPlayerIsFree(Message held) =>
        MatchManager.Instance.WhenPlayerIsFree(() => CheckForPrizesByCouponSource(held.couponSource!));

    void OnLoadingCompleted()
    {
        // A relogin drops the queued actions that show the waiting prizes, so these actions are queued again.
        foreach (var held in _messagesDictionary.Values)
            ShowWhenPlayerIsFree(held);
        foreach (var source in _unclaimedSources.Where(source => !GenericCollectPrizesExperiencePopup.HasWordsFor(source)))
            VexoLog.LogError($"{_className}: The collect popup has no words for the prizes of '{source}'. "
                + "Its feature's file in content/server needs them under HeaderByCouponSource and SubHeaderByCouponSource.");
    }

    // Until the first login has been answered, _playerId is -1. Prizes that were pushed before then belong to the player who is logging in,
    // so they are kept.
    void DropPrizesOfOtherPlayer()
    {
        if (_playerId >= 0 && _playerId != GameManager.GetUserId())
            _messagesDictionary.Clear();
        _playerId = GameManager.GetUserId();
        GainsUnderWay.KeepOnly(_messagesDictionary.Values);
    }
}
