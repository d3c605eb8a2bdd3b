using Vexo.Services;
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>Lets a guest sign in, and shows the prize for the first sign-in. It is hidden for a player who is signed in.</summary>
public sealed class FacebookLoginButton : LoginVexoButton
{
    VexoButton? _facebookLoginButton;
    RewardContainer? _facebookRewardContainer;
    Action? _onClickAction;

    /// <summary>Requests the prize for signing in. The prize comes in a separate message, not in the answer to this request.</summary>
    public static void CollectFacebookLoginReward() =>
        HttpProvider.PostData<CollectFacebookRewardResponse>(HttpAPICommands.COLLECT_FACEBOOK_LOGIN_PRIZE, null, HttpRequestType.Cached)
            .OnResultReceived(OnCollected)
            .Send();

    public void RegisterOnClickAction(Action action) => _onClickAction = action;

    protected override void OnStart()
    {
        if (_facebookLoginButton == null)
            return;

        Object.SetActive(GameManager.GetLoginType() == LoginType.Guest);
        _facebookLoginButton.AddListener(() => _onClickAction?.Invoke(), resetButton: true);
        _facebookLoginButton.AddListener(GameManager.Instance.ForceFacebookLogin);

        var prize = GameManager.GetUserData()?.loginPrizes?.facebookLoginPrizes.FirstOrDefault();
        _facebookRewardContainer?.Object.SetActive(prize != null);
        if (prize != null)
            _facebookRewardContainer?.SetReward(prize);
    }

    static void OnCollected(CollectFacebookRewardResponse? answer, HttpAPIError? error)
    {
        const string failure = "FacebookLoginButton: There was an error";
        if (error != null)
            VexoLog.LogError($"{failure} with the collect Facebook login reward HTTP, error -> {error}");
        else if (answer?.error is { Length: > 0 } reason)
            VexoLog.LogError($"{failure} in the collect Facebook login reward response, error -> {reason}");
    }

    sealed class CollectFacebookRewardResponse : ReadMessagesResult;
}
