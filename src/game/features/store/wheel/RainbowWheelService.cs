using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.RainbowWheel;

/// <summary>Spins the prize wheel on the server, and keeps what a spin has won until it is collected: exactly once.</summary>
public sealed class RainbowWheelService : SingletonObject<RainbowWheelService>, IPrizeMessageSubscriber
{
    readonly RainbowWheelModel _model = new();
    List<Message> _spinPrizes = [];

    /// <summary>What was pushed since the last spin began.</summary>
    readonly List<Message> _pushedPrizes = [];
    bool _hasSpinFailed;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SetGift(AvailablePrizes.RainbowWheel, _ => new ShowRainbowWheelCommand().Execute());
        PopupsFlowCommand.SetStep(PopupsFlowCommand.PopupType.RainbowWheel, (_, next) => TryOpenWheel(next));

        // The login's totals hold what a lost answer has won.
        VexoEventSystem.AppEvents.ForceReloginEvent += () => _hasSpinFailed = false;
    }

    public RainbowWheelModel GetDataModel() => _model;

    public List<Message> GetSpinPrizes() => _spinPrizes;

    public bool ShouldClosePopup() => _model.GetCurrentAmountOfSpins() < 1 && !_model.IsOnOffer();

    /// <summary>Opens the wheel if the login has announced one. The callback runs when it is gone, or at once.</summary>
    public void TryOpenWheel(Action callback)
    {
        if (GameManager.GetUserData()?.rainbowWheelLoginData is not { isAvailable: true } login)
        {
            callback();
            return;
        }

        login.isAvailable = false;
        new ShowRainbowWheelCommand().WithEndedCallback(() => TryOpenWheel(callback)).Execute();
    }

    /// <summary>Tells the winning wedge and ring field.</summary>
    public void Spin(Action<int, int> onSpun, Action onFailed)
    {
        _pushedPrizes.Clear();
        _hasSpinFailed = false;
        var session = LoginSession.Current;
        var spinning = new SpinWheelCommand(OnAnswer);
        spinning.WithFailedResponseCallback(session.Guard(OnNoAnswer)).Execute();

        void OnAnswer(RainbowSpinData spin)
        {
            if (session.IsOver)
                return;

            CollectSpinPrizes();
            (_spinPrizes, _hasSpinFailed) = (spin.readMessagesResult, false);
            _spinPrizes.ForEach(prize => prize.AwaitLanding());
            _model.SetData(spin);
            onSpun(spin.winningIndex, spin.multiplierIndex);
        }

        void OnNoAnswer()
        {
            _hasSpinFailed = true;
            onFailed();
            MakeUpForLostAnswer();
            if (spinning.Refusal == RefusalCode.NoSpinLeft)
                ShowTrueWheel();
        }
    }

    public void CollectSpinPrizes(Transform? wedge = null, Transform? movesCounter = null)
    {
        var prizes = _spinPrizes;
        _spinPrizes = [];
        foreach (var prize in prizes)
        {
            if (prize.giftType == AvailablePrizes.ExtraMoves)
                prize.targetTransform = movesCounter;
            PrizeMessageService.Instance.Collect(prize, wedge);
        }
    }

    public bool CanHandlePrize(Message message) => message.couponSource is RAINBOW_WHEEL or UPGRADE_RAINBOW_WHEEL;

    // The spin's answer brings the same prizes, unless it is lost.
    public void HandlePrize(Message message)
    {
        message.isHandled = true;
        _pushedPrizes.Add(message);
        MakeUpForLostAnswer();
    }

    // Pushed prizes prove that the server has spun: the wheel on show has a spin too many, and makes way for the true one.
    void MakeUpForLostAnswer()
    {
        if (!_hasSpinFailed || _pushedPrizes.Count == 0)
            return;

        _pushedPrizes.ForEach(prize => PrizeMessageService.Instance.Collect(prize));
        _pushedPrizes.Clear();
        ShowTrueWheel();
    }

    static void ShowTrueWheel()
    {
        if (PopupManager.Instance.CurrentPopup is not RainbowWheelExperiencePopup wheel)
            return;

        wheel.DestroyPopup();
        new ShowRainbowWheelCommand().Execute();
    }

    sealed class SpinWheelCommand(Action<RainbowSpinData> onSpun) : HttpCommand
    {
        protected override string Sender => nameof(RainbowWheelService);

        public override string FailureText => "There was an error from the spin response, error: ";

        public override string RefusalText => "There was an error in the response, error: ";

        protected override void InternalExecute() => Post(HttpAPICommands.SPIN_WHEEL, null, HttpRequestType.Cached, onSpun);
    }
}
