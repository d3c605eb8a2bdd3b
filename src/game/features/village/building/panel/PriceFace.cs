namespace Feature.Location;

/// <summary>The picture of whatever costs coins, which turns grey while they don't suffice.</summary>
public sealed class PriceFace : Component
{
    Sprite _tooDearSprite = null!;
    Sprite? _sprite;

    public void Show(bool isTooDear)
    {
        var image = this.Get<Image>()!;
        _sprite ??= image.Sprite;
        image.Sprite = isTooDear ? _tooDearSprite : _sprite;
    }
}
