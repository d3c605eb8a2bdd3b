namespace Pelagon.StandIns;

/// <summary>A sample banner at the bottom of the window.</summary>
public sealed class AdvertStrip : Component
{
    AdvertPicture _picture = null!;
    Action? _clicked;

    /// <param name="picture">The built-in one, if left out.</param>
    internal static AdvertStrip Open(Action clicked, Pixels? picture = null)
    {
        var strip = Resources.Load<AdvertStrip>("sdk/adverts/Strip")!.Instantiate(null);
        strip._clicked = clicked;
        if (picture != null)
            strip._picture.Show(picture);
        return strip;
    }

    void Click() => _clicked?.Invoke();
}
