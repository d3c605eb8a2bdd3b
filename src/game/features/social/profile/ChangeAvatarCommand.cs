/*
 * Sends the chosen avatar id to the server and copies it into the local player data once the
 * server confirms. The success callback runs after that copy, so it can already read the new id. A
 * negative id or a refusal is logged and ends in HandleFailedResponse instead.
 */
using Vexo.App;

namespace Feature.EditProfile;

public sealed class ChangeAvatarCommand(int avatarId) : HttpCommand
{
    Action? _onChangesAvatarSuccessfullyCallback;

    public override bool TellsRefusal => true;

    /// <summary>
    /// A second call replaces the earlier callback instead of adding to it.
    /// </summary>
    public ChangeAvatarCommand WithChangedAvatarSuccessfullyCallback(Action? callback) =>
        this.With(() => _onChangesAvatarSuccessfullyCallback = callback);

    protected override void InternalExecute()
    {
        // Only negative ids stop here; 0 is sent like any other id.
        if (avatarId < 0)
        {
            VexoLog.LogError("ChangeAvatarCommand: _avatarId must be a positive number!");
            HandleFailedResponse();
            return;
        }

        // Taken before the request, so the answer changes the same player object that was current
        // when the command started.
        var player = GameManager.GetPlayerData()!;
        var request = new ChangeAvatarRequest { avatar = avatarId };
        Post<ChangeAvatarResponse>(HttpAPICommands.CHANGE_AVATAR, request, HttpRequestType.Regular, answer =>
        {
            if (!answer.isSuccess)
            {
                VexoLog.LogError("ChangeAvatarCommand: Unable to change the avatar");
                HandleFailedResponse();
                return;
            }

            player.avatar = avatarId;
            _onChangesAvatarSuccessfullyCallback?.Invoke();
        }, canBeSendTwice: true);
    }

    public sealed class ChangeAvatarRequest : ConvertableObject
    {
        public int avatar { get; set; }
    }

    public sealed class ChangeAvatarResponse : ConvertableObject
    {
        public bool isSuccess { get; set; }
    }
}
