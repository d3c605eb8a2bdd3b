using Vexo;
using Vexo.App;
using Vexo.UI;
using Timer = Vexo.UI.Timer;

namespace Feature.TreatStreak;

/// <summary>
/// The calendar of the treat streak. The player first collects today's treat. Some days also have a page with larger prizes, which the
/// player collects next. If the player already has today's treat, the popup shows when the next one comes.
/// </summary>
public sealed class TreatStreakPopup : PopupBase
{
    public const string TREAT_STREAK_FIRST_OPEN_KEY = "TreatStreakFirstOpenKey";

    const float PAGE_SCROLL_DURATION = 1;
    const float IntroSoundDelay = 0.3f;
    const float TooltipDelay = 1;

    VexoButton _collectButton = null!;
    VexoButton _infoPopupButton = null!;
    VexoButton _backgroundCollectButton = null!;
    VexoButton _popsicleButton = null!;
    Label _introDayText = null!;
    Label _introYesterdayText = null!;
    Timer _timer = null!;
    ScrollView _pageScroll = null!;
    UiRect _pageContainer = null!;
    RewardTreatPage _singleRewardPrefab = null!;
    RewardTreatPage _doubleRewardPrefab = null!;
    Transform _dailyPickupsParent = null!;
    DailyProgressionPickup _dailyProgressionPickupPrefab = null!;
    Animator _backgroundAnimator = null!;
    PopsiclesBase _popsiclesBase = null!;
    ChestRewardTooltip _popsicleTooltip = null!;
    InfoPopup _infoPopup = null!;
    TreatStreakData _data = null!;
    DailyProgressionPickup? _currentProgressivePickup;

    /// <summary>The page with today's larger prizes or, if today has none, the page of the next day that has some.</summary>
    RewardTreatPage? _currentTreatPage;

    /// <summary>Raised with today's page when the player collects it, and with null when the popup closes.</summary>
    public static event Action<Transform?>? OnCollectTreatPageEvent;

    static TreatStreakService Service => TreatStreakService.Instance;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        (_data, _autoShowPopup) = ((TreatStreakData)popupData!, false);
        _infoPopup.InitializeWith(_infoPopupButton);
        _collectButton.AddListener(CollectDailyPrize);
        _backgroundCollectButton.AddListener(() => Guarded.Each(OnCollectTreatPageEvent, _currentTreatPage!.Transform));
        TreatStreakService.ReceiveTreatPage += OnReceiveTreatPage;
        ToggleCollectButtonInteraction(false);
        _introDayText.Text = $"{_data.GetTodayNumber()}";
        _introYesterdayText.Text = _data.GetYesterdayNumber();
        CreatePages();
        CreatePickups();
        if (Service.CanCollectToday())
            ShowIntro();
        else
            ShowCooldown();
    }

    public override void ClosePopup() => ClosePopup("TreatStreak_Outro");

    public override void DestroyPopup()
    {
        TreatStreakService.ReceiveTreatPage -= OnReceiveTreatPage;
        Guarded.Each(OnCollectTreatPageEvent, null);
        base.DestroyPopup();
    }

    public void ToggleCollectButtonInteraction(bool state) => _collectButton.ToggleButtonInteraction(state);

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"TreatStreakPopup: There was an exception while initiating TreatStreakPopup, ex -> {exception}";

    void CreatePages()
    {
        foreach (var data in _data.GetCollectedTreatPrizes())
            CreatePage(data);
        if (_data.GetTodayTreatPrize() is { } today)
            _currentTreatPage = CreatePage(today);
        foreach (var page in _data.GetFutureTreatPrizes().Select(CreatePage))
            _currentTreatPage ??= page;

        Layout.Now(_pageContainer);
        ScrollToCurrentPage();
    }

    RewardTreatPage CreatePage(RewardTreatPageData data)
    {
        var page = (data.availiblePrizes.Count < 2 ? _singleRewardPrefab : _doubleRewardPrefab).Instantiate(_pageContainer);
        page.InitTreatPage(data);
        return page;
    }

    float GetPagePosition(RewardTreatPage page) => page.Transform.LocalPosition.X - _pageContainer.Area.X;

    void CreatePickups()
    {
        foreach (var day in Enumerable.Range(_data.GetFirstPickUpDay(), GameManager.GetTreatStreakDesign().amountOfDailyPickups))
        {
            var (pickup, data) = (_dailyProgressionPickupPrefab.Instantiate(_dailyPickupsParent), _data.GetPickUp(day));
            pickup.InitPickUp(data);
            if (data.status == PickupStatus.Open)
                _currentProgressivePickup = pickup;
        }
    }

    // Scrolls the current page to the middle, or as near to it as the row of pages allows.
    void ScrollToCurrentPage()
    {
        if (_currentTreatPage == null)
            return;

        var view = _pageScroll.Rect.Size.X;
        var x = view / 2 - GetPagePosition(_currentTreatPage);
        x = Math.Clamp(x, Math.Min(view - _pageContainer.Size.X, 0), 0);
        _pageContainer.TweenAnchoredPosition(new Vector2(x, 0), PAGE_SCROLL_DURATION).WithEase(Ease.InOutSine);
    }

    void ShowIntro()
    {
        ShowPopup(START);
        Jobs.After(IntroSoundDelay, () => SoundManager.PlaySound("TreatStreakIntroEffect"), Object);
        Jobs.After(_popupAnimator.GetAnimationDuration("TreatStreak_IntroToPopup"), () =>
        {
            _currentProgressivePickup?.RevealPickup(() => ToggleCollectButtonInteraction(true));
            SetPopsicles();
        }, Object);
    }

    void ShowCooldown()
    {
        ShowPopup("Cooldown");
        _collectButton.Object.SetActive(false);
        _timer.Object.SetActive(true);
        _timer.WithTimerName("TreatStreakPopup Timer").SetTimer(Service.GetTreatStreakTimerDate()).WithOnTimerEndedCallback(ClosePopup);
        _currentProgressivePickup?.SetPickUpCollected();
        SetPopsicles();
    }

    void SetPopsicles()
    {
        _popsiclesBase.Object.SetActive(Service.IsPopsiclesActive());
        if (!Service.IsPopsiclesActive())
            return;

        _popsiclesBase.SetPopsicles(_data.popsicle);
        _popsicleTooltip.SetAnimationDirection(ChestRewardTooltip.AnimationDirection.Bottom);
        _popsicleTooltip.SetTooltipButton(_popsicleButton);
        if (!ConstStoredPrefs.GetBool(TREAT_STREAK_FIRST_OPEN_KEY))
            Jobs.After(TooltipDelay, ExplainPopsicles, Object);
    }

    void ExplainPopsicles()
    {
        ConstStoredPrefs.SetBool(TREAT_STREAK_FIRST_OPEN_KEY, true);
        _popsicleTooltip.OpenTooltip();
    }

    void CollectDailyPrize()
    {
        ToggleCollectButtonInteraction(false);
        Service.AwaitTreatPage();
        new CollectTreatStreakCommand().WithResponseCallback(OnReceiveDailyPickup).WithFailedResponseCallback(OnCollectFailed).Execute();
    }

    // The player may have got the treat although the server's answer was lost. So CatchUp fetches the player's current totals.
    void OnCollectFailed()
    {
        CatchUp.Begin();
        if (!IsDestroyed)
            ClosePopup();
    }

    void OnReceiveDailyPickup(CollectResponse answer)
    {
        Service.CollectDailyPickupPrize(IsDestroyed ? null : _currentProgressivePickup!.Transform, answer.readMessagesResultDailyReward!);
        if (IsDestroyed)
            return;

        // The larger prizes on the current page belong to one certain day. If the popup was open past midnight, the player may have got the
        // treat of a later day. In that case, the answer doesn't contain the page's prizes.
        var hasPage = _data.CheckTreatStreakToday() && answer.readMessagesResultTreatStreakReward is not [];
        var seconds = _currentProgressivePickup!.CollectPickup();
        Jobs.After(seconds / 2, () => SoundManager.PlaySound("CollectTreatStreakReward"), Object);
        Jobs.After(seconds, hasPage ? OfferTreatPage : ClosePopup, Object);
    }

    void OfferTreatPage()
    {
        ScrollToCurrentPage();
        _collectButton.Object.SetActive(false);
        _pageScroll.Horizontal = false;
        Jobs.After(PAGE_SCROLL_DURATION, () =>
        {
            _backgroundCollectButton.Object.SetActive(true);
            _backgroundAnimator.SetTrigger(START);
            _currentTreatPage!.SetReady();
        }, Object);
    }

    void OnReceiveTreatPage()
    {
        _backgroundCollectButton.Object.SetActive(false);
        SoundManager.PlaySound("CollectTreatStreakReward");
        Jobs.After(_currentTreatPage!.SetCollect(), ClosePopup, Object);
    }
}
