namespace Pelagon.StandIns;

/// <summary>A banner at the bottom of the window.</summary>
public sealed class AdvertStrip : Component
{
    AdvertPicture _picture = null!;
    Action? _clicked;

    /// <param name="picture">The picture to show. By default, the template's own picture is shown.</param>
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
