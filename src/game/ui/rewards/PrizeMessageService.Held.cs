using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Vexo.Services;

public sealed partial class PrizeMessageService
{
    const float SecondsToClaim = 1;
    const float SecondsBetweenLooks = 0.25f;

    readonly OrderedDictionary<int, (Message Message, float Since)> _messagesDictionary = [];
    readonly HashSet<string?> _unclaimedSources = [];
    JobHandle? _nextLook;
    long _playerId = -1;
    LoginSession? _loadedSession;

    // The missions bar asks for its own prizes, when the board has come to rest.
    IEnumerable<(Message Message, float Since)> Unclaimed
    {
        get
        {
            var missionSources = GameManager.GetAppDesign()?.managerDesignEngine?.GameplayMissionsBarDesign?.couponSources ?? [];
            return _messagesDictionary.Values.Where(held => !missionSources.Contains(held.Message.couponSource));
        }
    }

    /// <summary>For a source without a screen of its own: its prizes go to the collect popup, and that is no error.</summary>
    public void ShowInCollectPopup(string couponSource) => _unclaimedSources.Add(couponSource);

    /// <summary>Whether the collect popup has such a gift to hand over as soon as the player is free.</summary>
    public bool IsAboutToShow(AvailablePrizes giftType) => Unclaimed.Any(held => held.Message.giftType == giftType);

    /// <summary>Shows what is held of this source. The callback runs once it is collected, and not at all if nothing is held.</summary>
    public void CheckForPrizesByCouponSource(string couponSource, Action? callback = null)
    {
        Message[] messages = [.. _messagesDictionary.Values.Select(held => held.Message).Where(held => held.couponSource == couponSource)];
        if (messages.Length == 0)
            return;

        foreach (var message in messages)
            _messagesDictionary.Remove(message.id);
        new ShowGenericCollectPrizesExperiencePopupCommand(messages).WithEndedCallback(callback).Execute();
    }

    void Hold(Message message)
    {
        if (_messagesDictionary.TryAdd(message.id, (message, Time.UnscaledNow)))
            LookAgainSoon();
        else
            VexoLog.LogError($"{_className}: {nameof(_messagesDictionary)} already contains message with id -> {message.id}!");
    }

    void LookAgainSoon() => _nextLook ??= Jobs.After(SecondsBetweenLooks, ShowUnclaimedPrize);

    void ShowUnclaimedPrize()
    {
        _nextLook = null;
        var (oldest, since) = Unclaimed.FirstOrDefault();
        if (oldest == null)
            return;

        var isPlayerFree = _loadedSession == LoginSession.Current && !PopupManager.IsAnyPopupInQueue();
        if (isPlayerFree && Time.UnscaledNow - since >= SecondsToClaim)
            CheckForPrizesByCouponSource(oldest.couponSource!);
        LookAgainSoon();
    }

    void OnLoadingCompleted()
    {
        _loadedSession = LoginSession.Current;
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
        GainsUnderWay.KeepOnly(_messagesDictionary.Values.Select(held => held.Message));
    }
}
