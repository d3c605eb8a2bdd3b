namespace Vexo.Assets;

/// <summary>Covers a picture while the bundle that contains the picture is downloaded.</summary>
public sealed class AssetBundleLoader : Component
{
    Image _backgroundImage = null!;

    public void ToggleLoader(bool state) => Object.SetActive(state);

    public void SetBackgroundColor(string colorHex) => SetBackgroundColor(Utils.GetColorByHex(colorHex));

    public void SetBackgroundColor(Color color) => _backgroundImage.Color = color;
}
