using Vexo.App;
using Vexo.Assets;

namespace Feature.Sales;

/// <summary>
/// Downloads pictures of sales. The callback gets one entry for each address, in the same order. An entry is null if its address is empty
/// or the download has failed.
/// </summary>
public sealed class GetSaleSpritesCommand(params string?[] urls) : BasicCommand
{
    const float FadeSeconds = 0.2f;

    Action<Sprite?[]>? _completedCallback;

    static SalesSpritesHandler Cache => SaleService.Instance.GetSalesSpritesHandler();

    /// <summary>
    /// Shows the picture from this address when it has arrived. Until then the image is invisible. If the download fails, the image appears
    /// with the picture that it had before.
    /// </summary>
    public static void FadeIn(Image image, string? url)
    {
        image.Alpha = 0;
        new GetSaleSpritesCommand(url).WithCompleteCallback(pictures =>
        {
            if (image == null)
                return;

            image.Sprite = pictures[0] ?? image.Sprite;
            image.TweenAlpha(1, FadeSeconds);
        }).Execute();
    }

    public GetSaleSpritesCommand WithCompleteCallback(Action<Sprite?[]> callback) => this.With(() => _completedCallback += callback);

    protected override void InternalExecute()
    {
        string[] missing = [.. urls.OfType<string>().Where(url => url.Length > 0 && !Cache.IsSaleSpriteExist(url)).Distinct()];
        if (missing.Length == 0)
        {
            Complete();
            return;
        }

        new GetMultipleSpritesViaURLCommand(missing).WithCompleteCallback(pictures =>
        {
            foreach (var (url, picture) in missing.Zip(pictures))
                Cache.SetSaleSprite(url, picture);
            Complete();
        }).Execute();
    }

    void Complete() => _completedCallback?.Invoke(Array.ConvertAll(urls, Cache.GetSaleSprite));
}

/// <summary>Keeps the downloaded pictures of sales, by their address.</summary>
public sealed class SalesSpritesHandler
{
    readonly Dictionary<string, Sprite> _salesSpritesDictionary = [];

    public bool IsSaleSpriteExist(string url) => _salesSpritesDictionary.ContainsKey(url);

    public Sprite? GetSaleSprite(string? url) => _salesSpritesDictionary.GetValueOrDefault(url ?? "");

    // If the same picture arrives twice, the first one stays, because it may be on the screen already.
    public void SetSaleSprite(string url, Sprite? picture)
    {
        if (picture != null && !_salesSpritesDictionary.TryAdd(url, picture))
            picture.Texture.Destroy();
    }

    public void Clear()
    {
        foreach (var picture in _salesSpritesDictionary.Values)
            picture.Texture.Destroy();
        _salesSpritesDictionary.Clear();
    }
}
