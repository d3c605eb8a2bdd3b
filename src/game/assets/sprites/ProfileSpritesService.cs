using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using Vexo.UI;
using PlayerData = Feature.Location.PlayerData;

namespace Vexo.Assets;

public enum UserSpriteType { NONE, Facebook, ImageURL, Avatar }

/// <summary>Finds the players' pictures and keeps them by the player's guid, at most until the next relogin.</summary>
public sealed class ProfileSpritesService : SingletonObject<ProfileSpritesService>
{
    const string _className = "ProfileSpritesService";

    static readonly Dictionary<long, AvatarData> _usersSpritesDictionary = [];

    readonly List<AvatarData> _loadedAssetsData = [];
    bool _isUnloadDue;

    protected override void Initialize()
    {
        VexoEventSystem.AppEvents.LoginCompleted += OnLoginCompletedEventHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnForceReloginEventHandler;
        PopupManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;
    }

    /// <summary>
    /// Returns a completed task with the picture to show now. If the player's own picture must be downloaded first, this method returns the
    /// default picture, and <paramref name="onCompleteAction"/> gets the player's own picture later.
    /// </summary>
    public static Task<Sprite?>? GetProfileSprite(PlayerData? playerData, Action<Sprite>? onCompleteAction = null)
    {
        if (playerData == null)
        {
            VexoLog.LogError($"{_className}: playerData is NULL!");
            return null;
        }

        var showsAsBot = playerData.isBot && GameManager.IsDev() && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_BOTS_PREF);
        return Task.FromResult(showsAsBot
            ? IconsManager.GetBotAvatar()
            : GetProfileImage(playerData.guid) ?? Fetch(playerData, onCompleteAction) ?? IconsManager.GetDefaultAvatar());
    }

    public static UserSpriteType GetUserSpriteType(PlayerData? playerData) => playerData switch
    {
        null or { avatar: > 0 } => UserSpriteType.Avatar,
        { avatar: 0, fb.Length: > 0 } => UserSpriteType.Facebook,
        { img.Length: > 0 } => UserSpriteType.ImageURL,
        _ => UserSpriteType.NONE,
    };

    public void UpdateAvatarData(long guid, AvatarData avatarData)
    {
        if (guid > 0)
            _usersSpritesDictionary[guid] = avatarData;
        else
            VexoLog.LogError($"{_className}: Can't save avatarData for guid = {guid}!");
    }

    public static void LoadedAsset(AvatarData avatarData)
    {
        Instance._loadedAssetsData.RemoveAll(data => data.avatarId == avatarData.avatarId);
        Instance._loadedAssetsData.Add(avatarData);
    }

    /// <summary>
    /// Unloads all avatar bundles, except the player's own and those whose pictures are still shown. If a popup is open, this waits until
    /// the popup is closed.
    /// </summary>
    public static void UnloadAssets()
    {
        Instance._isUnloadDue = PopupManager.IsAnyPopupInQueue();
        if (!Instance._isUnloadDue)
            Instance._loadedAssetsData.ForEach(UnloadAsset);
    }

    public static void UnloadAsset(int avatarId) => UnloadAsset(Instance._loadedAssetsData.Find(data => data.avatarId == avatarId));

    static void UnloadAsset(AvatarData? data)
    {
        if (data?.assetName == null || data.avatarId == GameManager.GetPlayerAvatarId() || PlayerPictures.IsShown(data.sprite))
            return;

        AssetBundlesManager.Instance.UnloadBundle(data.assetName);
        foreach (var (guid, _) in _usersSpritesDictionary.Where(entry => entry.Value.assetName == data.assetName).ToArray())
            _usersSpritesDictionary.Remove(guid);
    }

    // A bundle isn't unloaded while its picture is shown, and the closed popup's pictures are destroyed only at the end of this frame. So
    // the unloading waits for the next frame.
    void OnPopupManagerChangedState(PopupManager.State state)
    {
        if (state == PopupManager.State.Idle && _isUnloadDue)
            Jobs.After(0, UnloadAssets);
    }

    static Sprite? GetProfileImage(long guid)
    {
        if (!_usersSpritesDictionary.TryGetValue(guid, out var data))
            return null;
        if (data.sprite)
            return data.sprite;
        VexoLog.LogError($"{_className}: No profile image for Guid of -> {guid}");
        return null;
    }

    /// <returns>The picture if it was available at once, otherwise null.</returns>
    static Sprite? Fetch(PlayerData player, Action<Sprite>? onCompleteAction)
    {
        Sprite? arrived = null;
        BasicCommand? command = GetUserSpriteType(player) switch
        {
            UserSpriteType.Avatar => new GetAvatarSpriteCommand(player.avatar).WithCompleteCallback(Take),
            UserSpriteType.Facebook => new GetFacebookSpriteCommand(player).WithDownloadCompletedCallback(Take),
            UserSpriteType.ImageURL => new GetSpriteViaURLCommand(player.img).WithCompleteCallback(sprite =>
                Take(new AvatarData { sprite = sprite ?? IconsManager.GetDefaultAvatar(), assetName = "SpriteViaURL" })),
            _ => null,
        };
        command?.Execute();
        return arrived;

        void Take(AvatarData data)
        {
            Instance.UpdateAvatarData(player.guid, data);
            arrived = data.sprite;
            if (arrived)
                Guarded.Each(() => onCompleteAction?.Invoke(arrived));
        }
    }

    void OnLoginCompletedEventHandler()
    {
        if (DataLayer.Instance.UserData is not { playerData.avatar: > 0 and var avatar } user)
            return;
        new GetAvatarSpriteCommand(avatar)
            .WithCompleteCallback(data => UpdateAvatarData(user.guid, data))
            .WithDownloadFailedCallback(_ => VexoLog.LogError($"{_className}: Can't find avatar id of -> {avatar}"))
            .Execute();
    }

    static void OnForceReloginEventHandler() => _usersSpritesDictionary.Clear();
}
