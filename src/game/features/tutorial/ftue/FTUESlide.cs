using Feature.Location;
using Vexo;
using Vexo.Play;
using Vexo.UI;

namespace Feature.FTUE;

/// <summary>
/// One step of the tutorial. It is shown as soon as <see cref="IsDue"/> is true, and ends when <see cref="Hide"/> is called.
/// </summary>
public abstract class FTUESlide : Component
{
    protected const string START = "Start";
    protected const string END = "End";

    protected Animator _animator = null!;

    FTUEController? _controller;

    public event Action? OnShowAnimationEndedEvent;
    public event Action<FTUESlide>? OnStepCompletedEvent;

    /// <summary>Whether the player can now use the cells of the board that this step needs. If not, they can use no cell at all.</summary>
    public virtual bool OpensBoard => false;

    /// <summary>
    /// Whether the row of buttons below the board is shown. In most steps the character who explains the game stands there instead.
    /// </summary>
    public virtual bool NeedsBottomRow => false;

    /// <summary>Whether a player who has left the game in this step may skip the rest of the tutorial.</summary>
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

    /// <summary>
    /// Starts the slide. Called again if the whole tutorial disappears during this slide and comes back. Does nothing after
    /// <see cref="Hide"/>.
    /// </summary>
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

    /// <summary>True if the player's next move or build finishes this step.</summary>
    public virtual bool IsStepCompleted() => true;

    public virtual bool CanPressMoveButton() => true;

    /// <summary>Places the hand on the middle of the target. Without a target the hand is hidden.</summary>
    protected static void Point(SceneObject hand, Transform? target)
    {
        hand.SetActive(target != null);
        if (target != null)
            hand.Transform.Position = target.Object.Rect.WorldCenter;
    }

    /// <summary>Fetches the board again if it waits for the player. If a move is still being shown, nothing happens.</summary>
    protected static void CheckBoard()
    {
        if (Board.IsWaitingForPlayerTurn)
            Board.BoardReset();
    }

    /// <summary>Applies a change of <see cref="OpensBoard"/> now and not only at the end of the frame.</summary>
    protected void EnableBoardInteraction() => _controller!.ApplyCells();

    protected void FadeOut() => _animator.SetTrigger(END);

    protected virtual void Prepare() { }

    protected virtual void OnShown() { }

    /// <summary>
    /// Called in every frame of the step, also before it is shown. Places the hands that show the player what to do, and switches off the
    /// buttons that must not be used.
    /// </summary>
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
