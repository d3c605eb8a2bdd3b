using Vexo.App;
using VexoCore.Providers.Login;

namespace Vexo.Assets;

/// <summary>The desktop has no service to ask for pictures, so every account shows the test accounts' one.</summary>
public sealed class GetFacebookSpriteCommand(Feature.Location.PlayerData? playerData) : BasicCommand
{
    const string _commandName = "GetFacebookSpriteCommand";

    Action<AvatarData>? _onDownloadCompletedCallback;
    Action? _onDownloadFailedCallback;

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
