namespace Vexo.UI;

/// <summary>Shows one of two pictures, depending on whether a toggle is on.</summary>
public sealed class BulletToggle : Component
{
    Toggle _toggle = null!;
    Image _toggleImage = null!;
    Sprite? _onSprite;
    Sprite? _offSprite;

    public void SetToggleSprite(bool state) => _toggleImage.Sprite = state ? _onSprite : _offSprite;

    protected override void OnStart()
    {
        SetToggleSprite(_toggle.IsOn);
        _toggle.Changed.Add(SetToggleSprite);
    }
}
