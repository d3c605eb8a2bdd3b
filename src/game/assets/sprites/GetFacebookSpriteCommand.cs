using Vexo.App;
using VexoCore.Providers.Login;

namespace Vexo.Assets;

/// <summary>The desktop can't ask Facebook for pictures: a Facebook login fails, any other gets the default avatar.</summary>
public sealed class GetFacebookSpriteCommand(Feature.Location.PlayerData? playerData) : BasicCommand
{
    const string _commandName = "GetFacebookSpriteCommand";

    Action<AvatarData>? _onDownloadCompletedCallback;
    Action? _onDownloadFailedCallback;

    public GetFacebookSpriteCommand WithDownloadCompletedCallback(Action<AvatarData>? callback)
    {
        _onDownloadCompletedCallback += callback;
        return this;
    }

    public GetFacebookSpriteCommand WithDownloadFailedCallback(Action? callback)
    {
        _onDownloadFailedCallback += callback;
        return this;
    }

    protected override void InternalExecute()
    {
        if (playerData == null)
            Refuse("PlayerData object");
        else if (string.IsNullOrEmpty(playerData.fb))
            Refuse("Facebook ID");
        else if (GameManager.GetLoginType() == LoginType.Facebook)
            OnCommandFailed();
        else
            _onDownloadCompletedCallback?.Invoke(new AvatarData { sprite = IconsManager.GetDefaultAvatar() });
    }

    protected override void OnCommandFailed() => _onDownloadFailedCallback?.Invoke();

    void Refuse(string missing)
    {
        VexoLog.LogError(
            $"{_commandName}: Must provide {missing} to be able to download profile image!\nStackTrace -> {Environment.StackTrace}");
        OnCommandFailed();
    }
}
