using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.RainbowWheel;

/// <summary>Asks the server to spin the prize wheel, and keeps the spin's prizes until the player collects them.</summary>
public sealed class RainbowWheelService : SingletonObject<RainbowWheelService>, IPrizeMessageSubscriber
{
    readonly RainbowWheelModel _model = new();
    List<Message> _spinPrizes = [];

    // Each prize comes twice: with the answer to its spin, and in a separate message. Either can be the first.
    readonly HashSet<string?> _answeredPrizes = [];
    readonly List<Message> _pushedPrizes = [];
    bool _isSpinning;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SetGift(AvailablePrizes.RainbowWheel, _ => new ShowRainbowWheelCommand().Execute());
        PopupsFlowCommand.SetStep(PopupsFlowCommand.PopupType.RainbowWheel, (_, next) => TryOpenWheel(next));

        // After a login the player's totals already include the prizes of a spin whose answer was lost, so these prizes are dropped.
        VexoEventSystem.AppEvents.ForceReloginEvent += () =>
        {
            _isSpinning = false;
            _pushedPrizes.Clear();
        };
    }

    public RainbowWheelModel GetDataModel() => _model;

    public List<Message> GetSpinPrizes() => _spinPrizes;

    public bool ShouldClosePopup() => _model.GetCurrentAmountOfSpins() < 1 && !_model.IsOnOffer();

    /// <summary>
    /// Opens the wheel if the login says that the player has spins. The callback runs when the wheel has closed, or at once if there is
    /// nothing to open.
    /// </summary>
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

    /// <summary>Spins the wheel. <paramref name="onSpun"/> gets the indices of the wedge and of the multiplier that have won.</summary>
    public void Spin(Action<int, int> onSpun, Action onFailed)
    {
        _isSpinning = true;
        var session = LoginSession.Current;
        var spinning = new SpinWheelCommand(OnAnswer);
        spinning.WithFailedResponseCallback(session.Guard(OnNoAnswer)).Execute();

        void OnAnswer(RainbowSpinData spin)
        {
            if (session.IsOver)
                return;

            CollectSpinPrizes();
            _isSpinning = false;
            _answeredPrizes.UnionWith(spin.readMessagesResult.Select(prize => prize._id));

            // If the answer to an earlier spin was lost, its prizes have come only in separate messages. They are collected together with
            // this spin's prizes.
            _spinPrizes = [.. spin.readMessagesResult, .. _pushedPrizes.ExceptBy(_answeredPrizes, prize => prize._id)];
            _pushedPrizes.Clear();
            _spinPrizes.ForEach(prize => prize.AwaitLanding());
            _model.SetData(spin);
            onSpun(spin.winningIndex, spin.multiplierIndex);
        }

        void OnNoAnswer()
        {
            _isSpinning = false;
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

    public void HandlePrize(Message message)
    {
        message.isHandled = true;
        if (_answeredPrizes.Contains(message._id))
            return;

        _pushedPrizes.Add(message);
        if (!_isSpinning)
            MakeUpForLostAnswer();
    }

    // If the prizes of a spin have arrived but the answer to the spin request was lost, the prizes are collected here. The wheel on the
    // screen then shows one spin too many, so it is replaced by a new one.
    void MakeUpForLostAnswer()
    {
        if (_pushedPrizes.Count == 0)
            return;

        _pushedPrizes.ForEach(prize => PrizeMessageService.Instance.Collect(prize));
        _pushedPrizes.Clear();

        // If another spin is being shown, the answer to that spin has already set the right number of spins on the wheel.
        if (_spinPrizes.Count == 0)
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
