using Feature.FrenzoFeatures;
using Vexo;
using Vexo.App;
using Vexo.UI;
using static Feature.Location.LocationConstants;

namespace Feature.Location;

/// <summary>One building in the build panel, with a picture of its next stage, its stars and its price.</summary>
public sealed class LocationUIBuildButton : Component
{
    const string _className = nameof(LocationUIBuildButton);
    const string PRE_UPDATE_TRIGGER = "PreUpdate";
    const string POST_UPDATE_TRIGGER = "PostUpdate";

    BuildStarsProgressionView _buildStarsProgressionView = null!;
    List<Image> _buildingIcons = [];
    VexoButton _upgradeButton = null!;
    VexoButton _repairButton = null!;
    Label _upgradeButtonText = null!;
    Label _repairButtonText = null!;
    PriceFace _upgradeFace = null!;
    PriceFace _repairFace = null!;
    SceneObject _finishedMark = null!;
    Animator _animator = null!;
    CanvasGroup _canvasGroup = null!;
    BuildFrenzoBadgeDiscount _buildFrenzoBadgeDiscount = null!;
    BuildButtonData? _buildButtonData;

    /// <param name="Marker">
    /// The marker on the building itself, which turns grey together with this button; null if the building has none.
    /// </param>
    public sealed record BuildButtonData(
        int CurrentLevel, bool IsRebuildAvailable, long[]? UpgradeCosts, int BuildingIndex, Action<int> OnBuildButtonClickedCallback,
        PriceFace? Marker);

    public bool IsFilled => _buildButtonData != null;

    bool IsOnOffer => _buildButtonData is { CurrentLevel: < MAX_BUILDING_LEVEL } or { IsRebuildAvailable: true };

    public List<Image> GetBuildingIcons() => _buildingIcons;

    public CanvasGroup GetBuildButtonCanvasGroup() => _canvasGroup;

    /// <summary>
    /// The price of the next build or repair. A repair costs half as much as building the lost level. Returns -1 if the server has sent no
    /// price.
    /// </summary>
    public static long GetUpgradeCost(BuildButtonData data)
    {
        var level = Math.Min(data.CurrentLevel, MAX_BUILDING_LEVEL - 1);
        if (level >= 0 && level < data.UpgradeCosts?.Length)
            return data.UpgradeCosts[level] / (data.IsRebuildAvailable ? 2 : 1);

        VexoLog.LogError($"{_className}: Error setting price for build data of BuildIndex = {data.BuildingIndex} | CurrentLevel = {level}");
        return -1;
    }

    public long GetUpgradeCost() => _buildButtonData is { } data ? GetUpgradeCost(data) : -1;

    public bool CanBePurchased()
    {
        if (_buildButtonData == null)
            VexoLog.LogError($"{_className}: _buildButtonData is NULL!");
        return IsOnOffer && DataLayer.Instance.Winnings?.vexoCoins >= GetUpgradeCost();
    }

    public void SetButton(BuildButtonData data)
    {
        _buildButtonData = data;
        var nextStage = Math.Min(data.CurrentLevel, MAX_BUILDING_LEVEL - 1);
        foreach (var (stage, icon) in _buildingIcons.Index())
            icon.Object.SetActive(stage == nextStage);
        _buildStarsProgressionView.SetStars(data.CurrentLevel);
        if (data.IsRebuildAvailable)
            _buildStarsProgressionView.SetDamage(nextStage);

        _finishedMark.SetActive(!IsOnOffer);
        _upgradeButton.Object.SetActive(IsOnOffer && !data.IsRebuildAvailable);
        _repairButton.Object.SetActive(data.IsRebuildAvailable);
        UpdateButtonPrice();
        ShowWhetherAffordable();
        ShowDiscount();

        if (_animator.GetBool(PRE_UPDATE_TRIGGER))
            _animator.SetTrigger(POST_UPDATE_TRIGGER);
        StopUpdateAnimation();
    }

    public void ToggleButtonInteraction(bool state) => _upgradeButton.Interactable = _repairButton.Interactable = state;

    /// <summary>
    /// Starts the animation that plays until the server has answered. After a success, the next <see cref="SetButton"/> adds a celebration.
    /// </summary>
    public void PlayUpdateAnimation() => _animator.SetBool(PRE_UPDATE_TRIGGER, true);

    public void StopUpdateAnimation() => _animator.SetBool(PRE_UPDATE_TRIGGER, false);

    protected override void OnCreated()
    {
        _upgradeButton.AddListener(OnButtonClicked);
        _repairButton.AddListener(OnButtonClicked);
    }

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate += ShowWhetherAffordable;
        ShowWhetherAffordable();
    }

    protected override void OnDisabled() => VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate -= ShowWhetherAffordable;

    void OnButtonClicked()
    {
        ToggleButtonInteraction(false);
        _buildButtonData?.OnBuildButtonClickedCallback(_buildButtonData.BuildingIndex);
    }

    void UpdateButtonPrice() => _upgradeButtonText.Text = _repairButtonText.Text = GetUpgradeCost().ToShortAmount();

    // A button whose price the player can't pay turns grey, but still takes taps: a tap opens offers of coins.
    void ShowWhetherAffordable()
    {
        var isTooDear = IsFilled && !CanBePurchased();
        _upgradeFace.Show(isTooDear);
        _repairFace.Show(isTooDear);
        if (_buildButtonData?.Marker is { IsDestroyed: false } marker)
            marker.Show(isTooDear);
    }

    // Only shows the badge. The prices from the server already include the discount.
    void ShowDiscount()
    {
        _buildFrenzoBadgeDiscount.Object.SetActive(IsOnOffer && FrenzoService.Instance.IsFrenzoActive(FrenzoType.BuildFrenzo));
        _buildFrenzoBadgeDiscount.InitBadge(FrenzoService.Instance.GetBuildDiscountAmount());
    }
}
