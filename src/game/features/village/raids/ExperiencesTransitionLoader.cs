using Vexo.App;
using Vexo.UI;

namespace Feature.Location;

/// <summary>Covers the screen with the animation of a journey while a raid (an attack or a steal) is loaded.</summary>
public sealed class ExperiencesTransitionLoader : VexoMonoton<ExperiencesTransitionLoader>
{
    const string START = "Start";
    const string END = "End";
    const string RESET = "Reset";

    Animator _animator = null!;
    Transform[] _transformsArray = [];
    bool _isTravelling;

    public enum AnimationDirection { Left = -1, Right = 1 }

    public static bool IsTravelling => Instance._isTravelling;

    public static void StartTransition() => StartTransition((AnimationDirection)Vexo.Utils.RandomSign());

    public static void StartTransition(AnimationDirection direction)
    {
        var travel = Instance;
        if (travel._isTravelling)
            return;

        travel._isTravelling = true;
        travel._animator.ResetTriggers();
        travel._animator.SetTrigger(START);
        SoundManager.PlaySound("AirplaneIn");
        SetAnimationDirection(direction);
    }

    public static void EndTransition() => Instance.Leave(END);

    public static void ResetTransition() => Instance.Leave(RESET);

    public static void SetAnimationDirection(AnimationDirection direction)
    {
        foreach (var mirrored in Instance._transformsArray)
            mirrored.LocalScale = mirrored.LocalScale with { X = direction == AnimationDirection.Right ? 1 : -1 };
    }

    protected override void OnStart()
    {
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(ResetTransition);
        PopupManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;
    }

    protected override void OnDestroyed()
    {
        VexoEventSystem.AppEvents.ForceReloginEvent.RemoveListener(ResetTransition);
        PopupManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        base.OnDestroyed();
    }

    // Ends the journey's animation when a popup that isn't the raid's opens. Otherwise the animation would cover that popup, and the player
    // couldn't close it.
    static void OnPopupManagerChangedState(PopupManager.State state)
    {
        if (state == PopupManager.State.ShowingPopup && PopupManager.Instance.CurrentPopup is not RaidView)
            ResetTransition();
    }

    // A trigger that is set while no journey is shown would stay in the animator and end the next journey too early.
    void Leave(string trigger)
    {
        if (!_isTravelling)
            return;

        _isTravelling = false;
        _animator.SetTrigger(trigger);
    }
}
