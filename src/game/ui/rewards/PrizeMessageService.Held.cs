using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Vexo.Services;

public sealed partial class PrizeMessageService
{
    readonly OrderedDictionary<int, Message> _messagesDictionary = [];
    readonly HashSet<string?> _unclaimedSources = [];
    long _playerId = -1;

    /// <summary>For a source without a screen of its own: its prizes go to the collect popup, and that is no error.</summary>
    public void ShowInCollectPopup(string couponSource) => _unclaimedSources.Add(couponSource);

    /// <summary>Whether the collect popup has such a gift to hand over as soon as the player is free.</summary>
    public bool IsAboutToShow(AvailablePrizes giftType) => _messagesDictionary.Values.Any(held => held.giftType == giftType);

    /// <summary>
    /// Shows what is held of this source, and play waits for it. The callback runs once it is collected, and not at all if nothing is held.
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
        // A relogin has dropped what waited for the player.
        foreach (var held in _messagesDictionary.Values)
            ShowWhenPlayerIsFree(held);
        foreach (var source in _unclaimedSources.Where(source => !GenericCollectPrizesExperiencePopup.HasWordsFor(source)))
            VexoLog.LogError($"{_className}: The collect popup has no words for the prizes of '{source}'. "
                + "Its feature's file in content/server needs them under HeaderByCouponSource and SubHeaderByCouponSource.");
    }

    // A push may overtake the very first login's answer; it is that player's.
    void DropPrizesOfOtherPlayer()
    {
        if (_playerId >= 0 && _playerId != GameManager.GetUserId())
            _messagesDictionary.Clear();
        _playerId = GameManager.GetUserId();
        GainsUnderWay.KeepOnly(_messagesDictionary.Values);
    }
}
