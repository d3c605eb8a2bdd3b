/*
 * Shows the player's shields as a row of animated places and keeps the landing point for shields
 * that fly in. UpdateLayout picks the layout that fits the maximum and caches its animators, then
 * UpdateShields plays each place as filled or empty. The count comes from GainsUnderWay, so a
 * shield still in flight is not shown yet. While enabled, the view listens to data events and to
 * GainsUnderWay.
 */
using Vexo.App;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public sealed class ShieldsUIView : VexoMonoton<ShieldsUIView>, ITopUIElement
{
    const string START = "Start";
    const string END = "End";

    readonly LiftedPlace _place = new();

    /// <summary>
    /// One layout for each maximum number of shields. The smallest maximum is the number of layouts: three layouts are for 3, 4 and 5
    /// shields.
    /// </summary>
    SceneObject[] _maxShieldsObjectsArray = [];
    Transform _shieldsTransform = null!;
    Animator[] _shieldsObjectsAnimatorsList = [];
    SceneObject? _currentMaxShieldObject;

    public static Transform ShieldsTransform => Instance._shieldsTransform;

    public void ShowOnTop() => _place.Lift(Rect);

    public void ReturnToOriginalParent() => _place.Return(Rect);

    /// <summary>
    /// TopUIService finds its counters in this list; without the entry, lifting the shield counter
    /// would only log an error.
    /// </summary>
    protected override void OnStart() => TopUIService.Instance.SubscribeUI(this);

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate += UpdateLayout;
        VexoEventSystem.DataEvents.MaxShieldsAmountDataUpdate += UpdateLayout;
        VexoEventSystem.DataEvents.ShieldsAmountDataUpdate += UpdateShields;
        GainsUnderWay.Changed += UpdateShields;
        // Catches up with changes that were raised while the view was not subscribed.
        UpdateLayout();
    }

    protected override void OnDisabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate -= UpdateLayout;
        VexoEventSystem.DataEvents.MaxShieldsAmountDataUpdate -= UpdateLayout;
        VexoEventSystem.DataEvents.ShieldsAmountDataUpdate -= UpdateShields;
        GainsUnderWay.Changed -= UpdateShields;
    }

    protected override void OnAppQuit()
    {
        // Without loaded winnings the comparison is null == 0, which is false, so no notification
        // is created.
        if (DataLayer.Instance.Winnings?.shields == 0)
            Services.LocalPushNotificationsService.Instance.CreateNoShieldsLocalPushNotification();
    }

    void UpdateLayout()
    {
        if (DataLayer.Instance.UserData is not { } user)
            return;

        // With three layouts, a maximum of 4 gives index 1. A maximum below 3 or above 5 would
        // fall outside the array and throw.
        var layout = _maxShieldsObjectsArray[user.maxShields - _maxShieldsObjectsArray.Length];
        if (layout != _currentMaxShieldObject)
        {
            _currentMaxShieldObject?.SetActive(false);
            _currentMaxShieldObject = layout;
            layout.SetActive(true);
            // Keeps child order, because UpdateShields treats the index as the shield's number. A
            // child without an animator is dropped, and those after it move down by one.
            _shieldsObjectsAnimatorsList = [.. layout.Transform.Children.Select(AnimatorOf).OfType<Animator>()];
        }

        UpdateShields();
    }

    void UpdateShields()
    {
        var shields = (int)(GainsUnderWay.CountLanded(AvailablePrizes.Shield) ?? 0);
        foreach (var (index, animator) in _shieldsObjectsAnimatorsList.Index())
        {
            // Removes the triggers that this shield has not used, because they would undo its next change.
            animator.ResetTriggers();
            // With 2 shields and 4 places, indexes 0 and 1 get START, 2 and 3 get END.
            animator.SetTrigger(index < shields ? START : END);
        }

        // The next shield that the player wins flies to the first empty place.
        if (_shieldsObjectsAnimatorsList is [.., var last] places)
            _shieldsTransform.Position = (places.ElementAtOrDefault(shields) ?? last).Transform.Position;
    }

    static Animator? AnimatorOf(Transform shield)
    {
        var animator = shield.Get<Animator>();
        if (animator == null)
            VexoLog.LogError("ShieldsUIView: Shield child object is missing an animator component!");
        return animator;
    }
}
