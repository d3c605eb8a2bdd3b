/*
 * Draws small gifts along a bar and opens each one as the fill reaches it.
 * ChaseTournamentScrollBar creates the gifts when its round changes and passes each new fill share
 * to them. BarPickup does the placing, and ChaseTournamentPopup also uses it directly for a bar
 * that doesn't move.
 */
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>A bar with gifts along it. A gift opens when the bar is filled up to it.</summary>
public sealed class ChaseTournamentScrollBar : ScrollBarFill
{
    BarPickup _barPickup = null!;
    List<ChaseTournamentProgressBarPickup> _pickupsObjects = [];
    List<RewardsMainBar>? _pickups;

    public ChaseTournamentScrollBar WithPickups(List<RewardsMainBar>? pickups) => this.With(() => _pickups = pickups);

    public override void UpdateBar()
    {
        _fillDuration = GameManager.GetChaseTournamentSettingsDesign().pickupFillTime;
        // Remembered because the base call may move on to another round. Gifts are rebuilt only if
        // it did, starting from that round's start location.
        var before = _currentRound;
        base.UpdateBar();
        if (_currentRound is { } round && round != before)
            _pickupsObjects = _barPickup.CreatePickup(_pickups, round.startLocation);
    }

    public override void OnUpdateData(float share)
    {
        base.OnUpdateData(share);
        // The share is turned into per cent, so 0.45 becomes 45, to match the gifts' locations.
        foreach (var pickup in _pickupsObjects)
            pickup.UpdatePickup(share * BarPickup.MAX_FILL_AMOUNT);
    }
}

/// <summary>Places the gifts along a bar, except the big one at its end.</summary>
public sealed class BarPickup : Component
{
    public const int MAX_FILL_AMOUNT = 100;

    UiRect _pickupContainer = null!;
    ChaseTournamentProgressBarPickup _chasePickup = null!;

    /// <summary>
    /// Replaces the gifts in the container, so a list returned earlier is out of date. In a
    /// container 600 wide, a gift at 25 is placed at x = 150, and it starts open if the bar stands
    /// at 30. A null list gives an empty result.
    /// </summary>
    public List<ChaseTournamentProgressBarPickup> CreatePickup(List<RewardsMainBar>? rewardMainBar, float currentBar)
    {
        Utils.DestroyChildren(_pickupContainer);
        var art = ChaseTournamentService.Data.Art;
        List<ChaseTournamentProgressBarPickup> pickups = [];
        foreach (var location in (rewardMainBar ?? []).Select(point => point.locationOnBar).TakeWhile(at => at != MAX_FILL_AMOUNT))
        {
            var pickup = _chasePickup.Instantiate(_pickupContainer);
            pickup.Rect.AnchoredPosition = new Vector2(_pickupContainer.Size.X * location / MAX_FILL_AMOUNT, 0);
            pickup.Init(currentBar >= location, location, art.SmallGiftClose, art.SmallGiftOpen);
            pickups.Add(pickup);
        }

        return pickups;
    }
}

public sealed class ChaseTournamentProgressBarPickup : Component
{
    // Because of rounding, the bar may stop slightly short of a gift that it should reach.
    const float Slack = 0.001f;

    Image _smallGiftCloseImage = null!;
    Image _smallGiftOpenImage = null!;
    float _location;

    public void Init(bool isOpen, int location, Sprite? closed, Sprite? open)
    {
        _location = location;
        _smallGiftCloseImage.Dress(closed);
        _smallGiftOpenImage.Dress(open);
        Show(isOpen);
    }

    /// <summary>
    /// With a gift at 50, a bar at 49.9995 opens it and one at 49.99 doesn't.
    /// </summary>
    public void UpdatePickup(float location) => Show(location + Slack >= _location);

    /// <summary>
    /// Exactly one of the two images is active. The state is set anew each time, so a gift closes
    /// again if the bar falls below it.
    /// </summary>
    void Show(bool isOpen)
    {
        _smallGiftCloseImage.Object.SetActive(!isOpen);
        _smallGiftOpenImage.Object.SetActive(isOpen);
    }
}
