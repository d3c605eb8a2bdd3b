/*
 * Draws the picture, glow and multiplier label of a card pack; CardPack passes in the type, amount
 * and alpha, and enabling the component makes them opaque again.
 */
using Vexo.Play;
using ZMatchThree.Core;

namespace Feature.CardPack;

/// <summary>The picture and the amount that are drawn on a card pack.</summary>
public sealed class CardPackIcons : Component
{
    Label _betMultiplierText = null!;
    SpriteRenderer _cardPackIconImage = null!;
    SpriteRenderer _glow = null!;

    public void ToggleCardPackIconByType(SymbolsType symbolsType, Referee referee) =>
        _cardPackIconImage.Sprite = referee.PictureOf(symbolsType);

    public void SetCardPackValue(int? value)
    {
        // Null gives an empty label. The number has no decimals and uses the current culture's
        // separators: 1500 can become "x1,500".
        _betMultiplierText.Text = value is null ? "" : $"x{value:N0}";
        _betMultiplierText.Object.SetActive(true);
    }

    public void SetAlpha(float alpha)
    {
        _cardPackIconImage.Color = _cardPackIconImage.Color with { A = alpha };
        _glow.Color = _glow.Color with { A = alpha };
        _betMultiplierText.Alpha = alpha;
    }

    protected override void OnEnabled() => SetAlpha(1);

    /// <summary>
    /// The label stays hidden after this until SetCardPackValue activates it again.
    /// </summary>
    protected override void OnDisabled() => _betMultiplierText.Object.SetActive(false);
}
