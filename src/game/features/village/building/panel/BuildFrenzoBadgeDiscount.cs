/*
 * Shows the discount as a bare number; LocationUIBuildButton decides whether the badge is visible.
 */
namespace Feature.Location;

public sealed class BuildFrenzoBadgeDiscount : Component
{
    Label _discountText = null!;

    public void InitBadge(int discountAmount) => _discountText.Text = $"{discountAmount}";
}
