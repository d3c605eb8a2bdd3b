using Vexo.App;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public interface ITopUIElement
{
    void ShowOnTop();

    void ReturnToOriginalParent();
}

/// <summary>Lifts a counter above the popups while a reward flies to it.</summary>
public sealed class TopUIService : SingletonObject<TopUIService>
{
    readonly List<ITopUIElement> _uiElements = [];
    readonly HashSet<AvailablePrizes> _lifted = [];

    /// <summary>Whether a lifted counter covers the upper edge of the popup below it.</summary>
    public bool IsUpperEdgeCovered => _lifted.Contains(AvailablePrizes.Coins) || _lifted.Contains(AvailablePrizes.Shield);

    protected override void Initialize() => VexoEventSystem.AppEvents.ForceReloginEvent += OnRelogin;

    public void SubscribeUI(ITopUIElement element) => _uiElements.Add(element);

    public void ShowUIOnTop(AvailablePrizes giftType)
    {
        _lifted.Add(giftType);
        GetTopUIElement(giftType)?.ShowOnTop();
    }

    public void ReturnToOriginalParent(AvailablePrizes giftType)
    {
        _lifted.Remove(giftType);
        GetTopUIElement(giftType)?.ReturnToOriginalParent();
    }

    void OnRelogin()
    {
        _lifted.Clear();
        _uiElements.ForEach(element => element.ReturnToOriginalParent());
    }

    ITopUIElement? GetTopUIElement(AvailablePrizes giftType)
    {
        var found = _uiElements.Find(element => (giftType, element) is
            (AvailablePrizes.Coins, CoinBalanceUIView)
            or (AvailablePrizes.Shield, ShieldsUIView)
            or (AvailablePrizes.ExtraMoves, MoveUIView));
        if (found == null)
            VexoLog.LogError($"TopUIService: There is no topUI for gift of type {giftType} ");
        return found;
    }
}

/// <summary>
/// Lifts a view above the popups and later puts it back. The place is stored relative to the view's anchors, so it stays right when the
/// window's size changes.
/// </summary>
sealed class LiftedPlace
{
    (Transform Parent, Vector2 Position, Vector3 Scale)? _original;

    public void Lift(UiRect view)
    {
        if (_original != null)
            return;

        _original = (view.Parent!, view.AnchoredPosition, view.LocalScale);
        view.SetParent(Referencer.Instance._systemCanvas.Transform, keepWorld: true);
        view.SiblingIndex = 0;
    }

    public void Return(UiRect view)
    {
        if (_original is not { } original)
            return;

        view.SetParent(original.Parent, keepWorld: false);
        (view.AnchoredPosition, view.LocalScale) = (original.Position, original.Scale);
        _original = null;
    }
}
