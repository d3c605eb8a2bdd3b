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
    /// Says that the prizes of this source belong in the collect popup. For any other source, a prize that no subscriber takes is logged as
    /// an error.
    /// </summary>
    public void ShowInCollectPopup(string couponSource) => _unclaimedSources.Add(couponSource);

    /// <summary>Whether a held prize of this type will open the collect popup as soon as the player is free.</summary>
    public bool IsAboutToShow(AvailablePrizes giftType) => _messagesDictionary.Values.Any(held => held.giftType == giftType);

    /// <summary>
    /// Shows the held prizes of this source in the collect popup. No move starts until they are collected; then the callback runs. If no
    /// prize of this source is held, the callback never runs.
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
        // A relogin drops all actions that wait for the player, so the prizes that are still held are queued again.
        foreach (var held in _messagesDictionary.Values)
            ShowWhenPlayerIsFree(held);
        foreach (var source in _unclaimedSources.Where(source => !GenericCollectPrizesExperiencePopup.HasWordsFor(source)))
            VexoLog.LogError($"{_className}: The collect popup has no words for the prizes of '{source}'. "
                + "Its feature's file in content/server needs them under HeaderByCouponSource and SubHeaderByCouponSource.");
    }

    // Before the first login's answer, _playerId is -1. A prize may be pushed before that answer; it belongs to the player who is logging
    // in.
    void DropPrizesOfOtherPlayer()
    {
        if (_playerId >= 0 && _playerId != GameManager.GetUserId())
            _messagesDictionary.Clear();
        _playerId = GameManager.GetUserId();
        GainsUnderWay.KeepOnly(_messagesDictionary.Values);
    }
}
