using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.Location;

/// <summary>
/// Celebrates a finished island. This is a part of the village view, and not a popup of <see cref="Vexo.UI.PopupManager"/>.
/// </summary>
public sealed class LocationCompletedPopup : Component
{
    const string START_TRIGGER = "Start";
    const string END_TRIGGER = "End";

    VexoButton _continueButton = null!;
    Label _titleText = null!;
    Label _locationNumberText = null!;
    Label _locationNameText = null!;

    /// <summary>Shown on the last island. It tells the player what coins are still good for.</summary>
    SceneObject _coinsSentence = null!;
    Animator _animator = null!;
    JobHandle? _closing;

    event Action? OnClosedLocationCompletedPopupEvent;

    /// <summary>Where the star of the island's last build flies to.</summary>
    public Transform Crest => _locationNumberText.Transform;

    public float GetIntroAnimationLength() => _animator.GetAnimationDuration("LocationCompletedPopup_Intro");

    public void ShowPopup(int locationId)
    {
        Object.SetActive(true);
        _continueButton.Interactable = true;
        _animator.SetTrigger(START_TRIGGER);
        SetLocationName(locationId);
        SoundManager.PlaySound("LocationCompletedEffect");
    }

    public void RegisterToOnClosedLocationCompletedPopupEvent(Action callback) =>
        OnClosedLocationCompletedPopupEvent = OnClosedLocationCompletedPopupEvent - callback + callback;

    public void UnRegisterFromOnClosedLocationCompletedPopupEvent(Action callback) => OnClosedLocationCompletedPopupEvent -= callback;

    protected override void OnCreated() => _continueButton.AddListener(OnContinueClicked);

    protected override void OnDisabled() => _closing?.Kill();

    void SetLocationName(int locationId)
    {
        var isLast = locationId >= LocationController.TotalLocationsCount;
        _titleText.Text = isLast ? "ALL ISLANDS COMPLETED!" : "ISLAND COMPLETED!";
        _coinsSentence.SetActive(isLast);
        _locationNumberText.Text = $"{locationId}.";
        _locationNameText.Text = GameManager.GetLocationNameById(locationId);
    }

    void OnContinueClicked()
    {
        _continueButton.Interactable = false;
        _animator.SetTrigger(END_TRIGGER);
        _closing = Jobs.After(_animator.GetAnimationDuration("LocationCompletedPopup_Outro"), HidePopup, this);
    }

    void HidePopup()
    {
        Object.SetActive(false);
        Guarded.Each(OnClosedLocationCompletedPopupEvent);
    }
}
