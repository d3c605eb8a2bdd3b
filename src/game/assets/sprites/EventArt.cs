namespace Vexo.Assets;

/// <summary>The pictures that an event's design names by address. One that is missing leaves the template's in place.</summary>
static class EventArt
{
    /// <summary>Without any address nothing happens.</summary>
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

    /// <summary>For an image that is hidden until it has a picture.</summary>
    public static void Reveal(this Image image, Sprite? sprite)
    {
        image.Dress(sprite);
        if (sprite != null)
            image.Object.SetActive(true);
    }
}
