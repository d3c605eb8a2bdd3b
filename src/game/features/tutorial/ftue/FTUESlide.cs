using Feature.Location;
using Vexo;
using Vexo.Play;
using Vexo.UI;

namespace Feature.FTUE;

/// <summary>
/// One step. It stays unseen until what it is about stands on the screen, and ends by <see cref="Hide"/>. It looks for that moment
/// in every frame rather than waiting for an event, since after a restart the event may be long past.
/// </summary>
public abstract class FTUESlide : Component
{
    protected const string START = "Start";
    protected const string END = "End";

    protected Animator _animator = null!;

    FTUEController? _controller;

    public event Action? OnShowAnimationEndedEvent;
    public event Action<FTUESlide>? OnStepCompletedEvent;

    /// <summary>Whether the step's cells can be played now; else none can.</summary>
    public virtual bool OpensBoard => false;

    /// <summary>In most steps the guide stands where that row is.</summary>
    public virtual bool NeedsBottomRow => false;

    /// <summary>Whether a player who comes back in this step may skip the rest.</summary>
    public virtual bool CanBeSkipped => true;

    protected static LocationController Village => LocationController.Instance;
    protected static MatchManager Board => MatchManager.Instance;

    protected bool IsShown { get; private set; }
    protected bool IsOver { get; private set; }

    protected abstract bool IsDue { get; }

    public static bool IsBoardIdle() => Board.IsWaitingForPlayerTurn && Board.IsInFront && !PopupManager.IsAnyPopupInQueue();

    public void Initialize(FTUEController controller)
    {
        _controller = controller;
        Object.SetActive(true);
    }

    /// <summary>Also runs when the overlay comes back.</summary>
    public void Show()
    {
        if (IsOver)
            return;

        IsShown = false;
        _animator.ResetTriggers();
        Prepare();
    }

    public void Hide()
    {
        if (IsOver)
            return;

        IsOver = true;
        FadeOut();
        Jobs.After(_animator.GetAnimationDuration("FTUE_Outro"), OnStepCompleted, this);
    }

    /// <summary>Whether a move or build made now reports the next step.</summary>
    public virtual bool IsStepCompleted() => true;

    public virtual bool CanPressMoveButton() => true;

    /// <summary>Puts a hand on the target's middle, or away if there is none.</summary>
    protected static void Point(SceneObject hand, Transform? target)
    {
        hand.SetActive(target != null);
        if (target != null)
            hand.Transform.Position = target.Object.Rect.WorldCenter;
    }

    /// <summary>A board that waits is fetched anew; one that is still playing goes on.</summary>
    protected static void CheckBoard()
    {
        if (Board.IsWaitingForPlayerTurn)
            Board.BoardReset();
    }

    /// <summary>For a change of <see cref="OpensBoard"/> that can't wait for the end of the frame.</summary>
    protected void EnableBoardInteraction() => _controller!.ApplyCells();

    protected void FadeOut() => _animator.SetTrigger(END);

    protected virtual void Prepare() { }

    protected virtual void OnShown() { }

    /// <summary>In every frame of the step, shown or not: to place the hands and keep the wrong buttons off.</summary>
    protected virtual void Guide() { }

    protected virtual void OnShowAnimationEnded() => OnShowAnimationEndedEvent?.Invoke();

    protected virtual void OnStepCompleted()
    {
        Object.SetActive(false);
        OnStepCompletedEvent?.Invoke(this);
    }

    protected sealed override void OnLateUpdate()
    {
        if (IsOver)
            return;

        if (!IsShown && IsDue)
        {
            IsShown = true;
            _animator.SetTrigger(START);
            Jobs.After(_animator.GetAnimationDuration("FTUE_Intro"), OnShowAnimationEnded, this);
            OnShown();
            EnableBoardInteraction();
        }

        Guide();
    }
}
