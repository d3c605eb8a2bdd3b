using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>A bar with a label such as "7 / 30". If it fills several times in a row, each time is faster than the one before.</summary>
public sealed class RedeemScrollBarFill : ScrollBarFill
{
    const float Haste = 0.8f;

    Label _fillText = null!;

    public void SetFillText(string text) => _fillText.Text = text;

    public override void UpdateBar()
    {
        base.UpdateBar();
        _fillDuration *= Haste;
    }

    public override void OnUpdateData(float share)
    {
        base.OnUpdateData(share);

        // The share comes from a division, and rounding can make 7 / 30 * 30 slightly less than 7.
        var full = _currentRound!.maxRoundAmount;
        SetFillText($"{(int)(full * share + 0.001f)} / {full}");
    }
}
