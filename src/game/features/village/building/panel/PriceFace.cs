namespace Feature.Location;

/// <summary>Turns a button's picture grey while the player has too few coins for its price.</summary>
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
