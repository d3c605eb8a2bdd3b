/*
 * Downloads one picture, or a batch of them, and passes the sprites to callbacks. For one picture,
 * InternalExecute checks the setup and sends the request, Decode turns the response into pixels in
 * the background, and Deliver makes the sprite. The batch command executes one single command for
 * each address, tagged with its position, and reports when the last has answered. Callbacks must
 * be set before the command is executed.
 */
using Vexo.App;

namespace Vexo.Assets;

/// <summary>
/// Downloads a picture and makes a sprite of it. If the download fails, the callback from <c>WithCompleteCallback</c> gets null. The
/// callback from <see cref="WithDownloadFailedCallback"/> is called only if the command was set up wrongly.
/// </summary>
public sealed class GetSpriteViaURLCommand(string? spriteURL) : BasicCommand
{
    const string _commandName = "GetSpriteViaURLCommand";

    Action<Sprite?>? _spriteCallback;
    Action<Sprite?, int>? _spriteIndexCallback;
    /// <summary>
    /// The value -1 means that no index was set. InternalExecute refuses a negative index if there
    /// is an index callback, because the receiver uses it as an array position.
    /// </summary>
    int _spriteIndex = -1;
    Action<DownloadRequest?>? _onDownloadFailedCallback;

    public GetSpriteViaURLCommand WithCompleteCallback(Action<Sprite?>? callback) => this.With(() => _spriteCallback = callback);

    /// <summary>
    /// Fills other fields than the overload without an index, so both kinds of callback can be set,
    /// and Deliver then calls both.
    /// </summary>
    public GetSpriteViaURLCommand WithCompleteCallback(int spriteIndex, Action<Sprite?, int>? callback) =>
        this.With(() => (_spriteIndex, _spriteIndexCallback) = (spriteIndex, callback));

    public GetSpriteViaURLCommand WithDownloadFailedCallback(Action<DownloadRequest?>? callback) =>
        this.With(() => _onDownloadFailedCallback += callback);

    protected override void InternalExecute()
    {
        if (string.IsNullOrEmpty(spriteURL))
            Refuse("Missing _spriteURL!");
        else if (_spriteIndexCallback != null && _spriteIndex < 0)
            Refuse($"Must set _spriteIndex for URL of {spriteURL}");
        else
            new ExternalHttpCommand().WithURL(spriteURL).WithResponseCallback(Decode).WithFailedResponseCallback(() => Deliver(null))
                .Execute();
    }

    void Decode(HttpResponse response)
    {
        // Only the decoding runs in the background. The texture and sprite are made in Deliver,
        // once the pixels are there.
        var decoding = Background.Run(() => Pixels.Decode(response.Body));
        decoding.OnDone(() => Deliver(decoding.Result));
    }

    /// <summary>
    /// Null pixels mean failure. The callbacks are still called, with null, because a batch counts
    /// answers and would otherwise never finish.
    /// </summary>
    void Deliver(Pixels? pixels)
    {
        if (pixels == null)
            VexoLog.LogError($"{_commandName}: Error downloading sprite with URL -> {spriteURL}");
        var sprite = pixels == null ? null : new Sprite(new Texture(pixels)) { Name = spriteURL!, Pivot = Vector2.Zero };
        _spriteCallback?.Invoke(sprite);
        _spriteIndexCallback?.Invoke(sprite, _spriteIndex);
    }

    /// <summary>
    /// The completion callbacks aren't called here, so a caller that needs an answer in every case
    /// must set the failed callback too. It gets null because no request was made.
    /// </summary>
    void Refuse(string reason)
    {
        VexoLog.LogError($"{_commandName}: {reason}");
        _onDownloadFailedCallback?.Invoke(null);
    }
}

/// <summary>
/// Downloads several pictures. The result has a sprite for each address, in the same order, and null for each that failed.
/// </summary>
public sealed class GetMultipleSpritesViaURLCommand(string?[]? spriteURLs) : BasicCommand
{
    const string _commandName = "GetMultipleSpritesViaURLCommand";

    Action<IEnumerable<Sprite?>>? _completedCallback;

    public GetMultipleSpritesViaURLCommand WithCompleteCallback(Action<IEnumerable<Sprite?>>? callback) =>
        this.With(() => _completedCallback = callback);

    protected override void InternalExecute()
    {
        if (spriteURLs is not { Length: > 0 })
        {
            VexoLog.LogError($"{_commandName}: Missing _spriteURLs!");
            return;
        }

        var sprites = new Sprite?[spriteURLs.Length];
        // Must hold the full count before the loop, since a command with an empty address answers
        // while the loop is still running. With three addresses it goes 3, 2, 1, 0, and the third
        // answer reports the batch, whatever the order of arrival.
        var left = sprites.Length;
        foreach (var (index, url) in spriteURLs.Index())
            new GetSpriteViaURLCommand(url)
                .WithCompleteCallback(index, OnDownloadFinished)
                .WithDownloadFailedCallback(_ => OnDownloadFinished(null, index))
                .Execute();

        void OnDownloadFinished(Sprite? sprite, int index)
        {
            sprites[index] = sprite;
            if (--left > 0)
                return;
            VexoLog.Log($"{_commandName}: Finished get multiple sprites command! downloaded <b>{sprites.Length}</b> sprites");
            _completedCallback?.Invoke(sprites);
        }
    }
}
