using Vexo.App;
using Vexo.Assets;
using VexoCore.Providers.Login;
using static Feature.EditProfile.AvatarSelectionButton;

namespace Feature.EditProfile;

/// <summary>
/// The pictures from which the player can choose, sorted by id. Id 0 is the picture of the account that the player has signed in with.
/// </summary>
public sealed class AvatarSelection : Component
{
    readonly List<AvatarSelectionButton> _avatarsButtonsList = [];
    Transform _avatarsListContainer = null!;
    AvatarSelectionButton _avatarsSelectionButtonPrefab = null!;
    int? _selectedId;

    /// <summary>Sends the chosen picture. The result is true if the server has accepted it.</summary>
    public Task<bool> UpdateAvatar()
    {
        if (_selectedId is not { } id)
            return Task.FromResult(false);

        var picture = GetAvatarButtonById(id)?.Data;
        var userId = GameManager.GetUserId();
        var verdict = new TaskCompletionSource<bool>();
        new ChangeAvatarCommand(id)
            .WithChangedAvatarSuccessfullyCallback(() =>
            {
                // The account's own picture (id 0) can be kept. Any other picture is loaded again, because it may have been unloaded when
                // the popup closed.
                if (id == 0 && picture != null)
                    Keep(picture);
                else
                    new GetAvatarSpriteCommand(id).WithCompleteCallback(Keep).Execute();
                verdict.SetResult(true);
            })
            .WithFailedResponseCallback(() => verdict.SetResult(false))
            .Execute();
        return verdict.Task;

        void Keep(AvatarData data) => ProfileSpritesService.Instance.UpdateAvatarData(userId, data);
    }

    public AvatarSelectionButton? GetAvatarButtonById(int id) => _avatarsButtonsList.Find(button => button.GetAvatarId() == id);

    protected override void OnStart()
    {
        _selectedId = ProfileSpritesService.GetUserSpriteType(GameManager.GetPlayerData()) switch
        {
            UserSpriteType.NONE => 1,
            UserSpriteType.ImageURL => null,
            _ => GameManager.GetPlayerAvatarId(),
        };

        if (GameManager.GetLoginType() == LoginType.Facebook)
            AddButton(FacebookLogin.GetAvatarData());
        foreach (var id in Enumerable.Range(1, GameManager.GetManagerAssetBundles()?.totalAvatarsCount ?? 0))
        {
            new GetAvatarSpriteCommand(id)
                .WithCompleteCallback(AddButton)
                .WithDownloadFailedCallback(_ => VexoLog.LogError($"AvatarSelection: Can't find avatar id of -> {id}"))
                .Execute();
        }
    }

    void AddButton(AvatarData data)
    {
        if (!this)
            return;

        var button = _avatarsSelectionButtonPrefab.Instantiate(_avatarsListContainer);
        button.Initialize(data, chosen => SelectAvatarById(chosen.avatarId));
        button.Transform.SiblingIndex = _avatarsButtonsList.Count(other => other.GetAvatarId() < data.avatarId);
        _avatarsButtonsList.Add(button);
        if (data.avatarId == _selectedId)
            button.SetState(AvatarButtonState.Selected);
    }

    void SelectAvatarById(int avatarId)
    {
        _selectedId = avatarId;
        foreach (var button in _avatarsButtonsList)
            button.SetState(button.GetAvatarId() == avatarId ? AvatarButtonState.Select : AvatarButtonState.UnSelected);
    }
}
