namespace Vexo.Assets;

/// <summary>
/// Downloads the pictures of an event, such as a tournament, from the addresses that the server has sent. If a picture is missing, the one
/// in the template stays.
/// </summary>
static class EventArt
{
    /// <summary>Downloads the pictures and then calls onFinished. If no picture has an address, onFinished isn't called.</summary>
    public static void Download((string? Url, Action<Sprite?> Store)[] pictures, Action onFinished)
    {
        var wanted = Array.FindAll(pictures, picture => !string.IsNullOrEmpty(picture.Url));
        if (wanted.Length == 0)
            return;
        new GetMultipleSpritesViaURLCommand([.. wanted.Select(picture => picture.Url)]).WithCompleteCallback(sprites =>
        {
            foreach (var (picture, sprite) in wanted.Zip(sprites))
                picture.Store(sprite);
            onFinished();
        }).Execute();
    }

    public static void Dress(this Image image, Sprite? sprite)
    {
        if (sprite != null)
            image.Sprite = sprite;
    }

    /// <summary>Shows the sprite and makes the image visible. Without a sprite nothing changes.</summary>
    public static void Reveal(this Image image, Sprite? sprite)
    {
        image.Dress(sprite);
        if (sprite != null)
            image.Object.SetActive(true);
    }
}
