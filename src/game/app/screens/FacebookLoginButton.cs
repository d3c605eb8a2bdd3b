using Vexo.Services;
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>Offers a guest to sign in, with the prize for the first time. Nobody else sees it.</summary>
public sealed class FacebookLoginButton : LoginVexoButton
{
    VexoButton? _facebookLoginButton;
    RewardContainer? _facebookRewardContainer;

    /// <summary>The prize itself comes as a reward message.</summary>
    public static void CollectFacebookLoginReward() =>
        HttpProvider.PostData<ReadMessagesResult>(HttpAPICommands.COLLECT_FACEBOOK_LOGIN_PRIZE, null, HttpRequestType.Cached)
            .OnResultReceived(OnCollected)
            .Send();

    protected override void OnStart()
    {
        if (_facebookLoginButton == null)
            return;

        Object.SetActive(GameManager.GetLoginType() == LoginType.Guest);
        _facebookLoginButton.AddListener(GameManager.Instance.ForceFacebookLogin, resetButton: true);

        var prize = GameManager.GetUserData()?.loginPrizes?.facebookLoginPrizes.FirstOrDefault();
        _facebookRewardContainer?.Object.SetActive(prize != null);
        if (prize != null)
            _facebookRewardContainer?.SetReward(prize);
    }

    static void OnCollected(ReadMessagesResult? answer, HttpAPIError? error)
    {
        const string failure = "FacebookLoginButton: There was an error";
        if (error != null)
            VexoLog.LogError($"{failure} with the collect Facebook login reward HTTP, error -> {error}");
        else if (answer?.error is { Length: > 0 } reason)
            VexoLog.LogError($"{failure} in the collect Facebook login reward response, error -> {reason}");
    }
}
