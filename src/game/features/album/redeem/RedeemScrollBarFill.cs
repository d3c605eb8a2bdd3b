using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>A bar that counts its stars aloud. Each round fills faster than the last, so that a hoard of spare cards takes 5 s.</summary>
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

        // The share was made by a division, and 7 / 30 * 30 may fall just short of 7.
        var full = _currentRound!.maxRoundAmount;
        SetFillText($"{(int)(full * share + 0.001f)} / {full}");
    }
}
