/*
 * Follows the island's data through events while it is enabled: an update adds up the building
 * levels and lets the bar glide to their share of the maximum. The toggle events only fade the
 * view and set _isOn, which decides whether an update may change the island's number. The flash
 * has two causes: a growing share, and a star that lands on this bar.
 */
using Vexo.App;
using Vexo.Play;

namespace Feature.Location;

/// <summary>Shows the island's number and how many of its building levels are built.</summary>
public sealed class LocationProgressBar : Component
{
    const string _className = nameof(LocationProgressBar);
    const string START = "Start";

    Transform _star = null!;
    Image _progressBarFillImage = null!;
    Label _progressBarText = null!;
    Image _completionCheckmarkImage = null!;
    SceneObject _chest = null!;
    CanvasGroup _canvasGroup = null!;
    Label _locationIdText = null!;
    Animator _incomingParticlesFlashAnimator = null!;
    bool _isOn;

    public Transform StarTransform => _star;

    static LocationEvents Events => VexoEventSystem.LocationEvents;

    public void UpdateLocationID(string id) => _locationIdText.Text = $"Island #{id}";

    public void ResetProgressBar()
    {
        // A tween that still runs would overwrite the zero that is set below.
        Tween.KillAll(_progressBarFillImage);
        _locationIdText.Text = _progressBarText.Text = "";
        _progressBarFillImage.FillAmount = _completionCheckmarkImage.Alpha = 0;
    }

    public void UpdateProgressBar(int currentProgress, int maxProgressPossible)
    {
        // 10 of 25 levels give 0.4. An island without buildings is divided by 1 and gives 0
        // instead of NaN.
        var share = currentProgress / (float)Math.Max(1, maxProgressPossible);
        // Compares with the fill now on the screen, so it has to come before the new tween.
        if (share > _progressBarFillImage.FillAmount)
            _incomingParticlesFlashAnimator.SetTrigger(START);
        Tween.KillAll(_progressBarFillImage);
        _progressBarFillImage.TweenFill(share, 1);
        _progressBarText.Text = $"{currentProgress} / {maxProgressPossible}";
        // The exact comparison works, because two equal whole numbers divide to exactly 1.
        _completionCheckmarkImage.TweenAlpha(share == 1 ? 1 : 0, 0.2f);
    }

    public void ToggleOn()
    {
        _chest.SetActive(DataLayer.Instance.UserData is { isLastIslandFinished: false });
        Toggle(true);
    }

    public void ToggleOff() => Toggle(false);

    protected override void OnCreated() => ResetProgressBar();

    protected override void OnEnabled()
    {
        Events.OnUpdatedLocationDataEvent += OnUpdatedLocationData;
        Events.OnToggleLocationViewUIOnEvent += ToggleOn;
        Events.OnToggleLocationViewUIOffEvent += ToggleOff;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent += OnStarLanded;
    }

    protected override void OnDisabled()
    {
        Events.OnUpdatedLocationDataEvent -= OnUpdatedLocationData;
        Events.OnToggleLocationViewUIOnEvent -= ToggleOn;
        Events.OnToggleLocationViewUIOffEvent -= ToggleOff;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent -= OnStarLanded;
    }

    void Toggle(bool state)
    {
        _isOn = state;
        // Stops the opposite fade, which would otherwise go on changing the same alpha.
        Tween.KillAll(_canvasGroup);
        _canvasGroup.TweenAlpha(state ? 1 : 0, 0.5f);
    }

    void OnStarLanded()
    {
        // The event doesn't tell where the star landed, so the current target of the stars is
        // checked.
        if (StarsUIView.StarsTargetTransform == _star)
            _incomingParticlesFlashAnimator.SetTrigger(START);
    }

    void OnUpdatedLocationData()
    {
        if (DataLayer.Instance.CurrentLocationData is not { buildings: var buildings })
        {
            VexoLog.LogError($"{_className}: currentLocationData is null!");
            return;
        }

        UpdateProgressBar(buildings.Sum(building => building.level), buildings.Count * LocationConstants.MAX_BUILDING_LEVEL);

        // The island's number is the player's level. After an island is finished, the level is already that of the next one, but the bar
        // keeps the old number while it fades out.
        if (_isOn)
            UpdateLocationID($"{DataLayer.Instance.GetCurrentUserLevel():N0}");
    }
}
