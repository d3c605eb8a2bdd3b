/*
 * Passes the avatar data from FacebookLogin to the caller, once it is clear that there is a player
 * with a Facebook ID. Callbacks are added with the With methods before the command is executed.
 * InternalExecute then calls either the completed callbacks or, through Refuse, the failed ones.
 * The answer comes before InternalExecute returns, and ProfileSpritesService.Fetch needs this to
 * return the picture at once.
 */
using Vexo.App;
using VexoCore.Providers.Login;

namespace Vexo.Assets;

/// <summary>Gets the picture of an account. There is no service to ask for it, so all accounts have the same picture.</summary>
public sealed class GetFacebookSpriteCommand(Feature.Location.PlayerData? playerData) : BasicCommand
{
    const string _commandName = "GetFacebookSpriteCommand";

    Action<AvatarData>? _onDownloadCompletedCallback;
    Action? _onDownloadFailedCallback;

    /// <summary>
    /// Adds to the callbacks set earlier instead of replacing them, and a null callback adds
    /// nothing.
    /// </summary>
    public GetFacebookSpriteCommand WithDownloadCompletedCallback(Action<AvatarData>? callback) =>
        this.With(() => _onDownloadCompletedCallback += callback);

    public GetFacebookSpriteCommand WithDownloadFailedCallback(Action? callback) => this.With(() => _onDownloadFailedCallback += callback);

    protected override void InternalExecute()
    {
        if (playerData == null)
            Refuse("PlayerData object");
        else if (string.IsNullOrEmpty(playerData.fb))
            Refuse("Facebook ID");
        else
            _onDownloadCompletedCallback?.Invoke(FacebookLogin.GetAvatarData());
    }

    protected override void OnCommandFailed() => _onDownloadFailedCallback?.Invoke();

    void Refuse(string missing)
    {
        VexoLog.LogError(
            $"{_commandName}: Must provide {missing} to be able to download profile image!\nStackTrace -> {Environment.StackTrace}");
        OnCommandFailed();
    }
}
