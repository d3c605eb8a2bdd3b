/*
 * Works through callbacks: StartLogin starts the login provider whenever a configuration arrives,
 * and the provider answers with user data, with a failure or with no login type selected. User
 * data is stored and passed to the services in a fixed order, while a failure schedules another
 * attempt in _nextLogin. The handlers that choose, force, fail or complete a login kill that
 * attempt, so that it can't start a second login beside theirs. The game opens separately, once
 * the loader screen reports its assets complete and the purchases and the board have been waited
 * for.
 */
using Feature.Sales;
using Vexo.Analytics;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>Shows the loader, runs the login and opens the game, at the start and at every relogin.</summary>
public sealed class InitManager : Component
{
    const float LoginRetrySeconds = 5;
    /// <summary>
    /// Errors 1 and 2 retry the same account. At error 3 the test 3 &lt; 3 fails, and Guest is
    /// selected.
    /// </summary>
    const int MostAccountErrors = 3;
    const float MillisecondsForBoard = 3000;

    /// <summary>
    /// Nothing in this class assigns the screens and labels, and OnStart uses them at once, so they
    /// must be filled in before it runs.
    /// </summary>
    LoaderScreen _loaderScreen = null!;
    LoginScreen _loginScreen = null!;
    EulaAgreementScreen _eulaAgreementScreen = null!;
    SceneObject _versionDetailsContainer = null!;
    Label _environmentsText = null!;
    Label _versionText = null!;

    LoginProvider _loginProvider = null!;
    JobHandle? _nextLogin;
    /// <summary>
    /// Server errors since the last successful login. A relogin alone doesn't reset the count.
    /// </summary>
    int _accountErrors;
    bool _isFiredFirstOpenEvent;

    static AppEvents Events => VexoEventSystem.AppEvents;

    public void ToggleLoaderScreen(bool state)
    {
        if (state)
            _loaderScreen.Show();
        else
            _loaderScreen.Object.SetActive(false);
    }

    protected override void OnStart()
    {
        ToggleLoaderScreen(false);
        _loginScreen.Object.SetActive(false);
        _eulaAgreementScreen.Object.SetActive(false);
        _versionDetailsContainer.SetActive(false);

        _loginScreen.OnFacebookLoginClickedEvent += OnFacebookLoginClickedEventHandler;
        _loginScreen.OnGoogleLoginClickedEvent += OnGoogleLoginClickedEventHandler;
        _loginScreen.OnAppleLoginClickedEvent += OnAppleLoginClickedEventHandler;
        _loginScreen.OnGuestLoginClickedEvent += OnGuestLoginClickedEventHandler;
        Events.ForceReloginEvent += OnForceReloginEventHandler;
        Events.ReceivedAppConfigurationEvent += StartLogin;
        // The callback is set before the loader is shown, so that a load that completes early
        // still finds its handler.
        _loaderScreen.OnLoadingAssetsCompletedEvent = () => OnLoadingAssetsCompletedEventHandler().Forget();
        ToggleLoaderScreen(true);
        SharedAccount.Share();
        PrizeMessageService.Instance.ShowInCollectPopup(PrizeMessageService.LOGIN_BY_FACEBOOK_REWARD);
        // When no login type is selected, the guest button's handler steps in: it stores Guest and
        // starts the login again.
        _loginProvider = new LoginProvider
        {
            OnLoginCompletedEvent = OnReceivedUserDataEventHandler,
            OnNoLoginTypeSelectedEvent = OnGuestLoginClickedEventHandler,
            OnLoginFailedEvent = OnLoginFailedEventHandler,
        };

        // If the configuration arrived before this component listened, the component has missed ReceivedAppConfigurationEvent.
        if (GameManager.HasConfiguration)
            StartLogin();
    }

    /// <summary>
    /// Mirrors the event subscriptions in OnStart. A handler added there needs its removal here, or
    /// the event goes on calling a disabled component.
    /// </summary>
    protected override void OnDisabled()
    {
        _loginScreen.OnFacebookLoginClickedEvent -= OnFacebookLoginClickedEventHandler;
        _loginScreen.OnGoogleLoginClickedEvent -= OnGoogleLoginClickedEventHandler;
        _loginScreen.OnAppleLoginClickedEvent -= OnAppleLoginClickedEventHandler;
        _loginScreen.OnGuestLoginClickedEvent -= OnGuestLoginClickedEventHandler;
        Events.ForceReloginEvent -= OnForceReloginEventHandler;
        Events.ReceivedAppConfigurationEvent -= StartLogin;
    }

    /// <summary>
    /// A mobile system can end a paused app without a quit call, so the check made in OnAppQuit is
    /// also made here.
    /// </summary>
    protected override void OnAppPause(bool paused)
    {
        if (paused)
            LoginProvider.CheckResetGuestLogin();
    }

    protected override void OnAppQuit()
    {
        LoginProvider.CheckResetGuestLogin();
        SocketProvider.Disconnect();
    }

    void StartLogin()
    {
        HttpProvider.Setup();
        _loginProvider.StartLoginProcess();
        // The flag lives in this component, so later runs of StartLogin send no second first_open.
        if (!_isFiredFirstOpenEvent)
        {
            new SendFTUEClientEventCommand(GameEventSource.Popup, "first_open", "landing_page", EventType.impression)
                .SendByMobileUid()
                .Execute();
        }

        _isFiredFirstOpenEvent = true;
        _versionDetailsContainer.SetActive(true);
        _versionText.Text = "Ver. " + GameManager.GetVersion();
        _environmentsText.Text = Device.IsDebugBuild ? GameManager.CurrentEnvironment.ToString() : "";
    }

    void OnFacebookLoginClickedEventHandler() => SetLoginPref(LoginType.Facebook);

    void OnGoogleLoginClickedEventHandler() => SetLoginPref(LoginType.Google);

    void OnAppleLoginClickedEventHandler() => SetLoginPref(LoginType.Apple);

    void OnGuestLoginClickedEventHandler() => SetLoginPref(LoginType.Guest);

    /// <summary>
    /// StartLoginProcess takes no login type, so the choice travels through the stored preference
    /// and has to be written before the call.
    /// </summary>
    void SetLoginPref(LoginType loginType)
    {
        _nextLogin?.Kill();
        ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, loginType.ToString());
        _loginProvider.StartLoginProcess();
    }

    // On a bad connection a signed-in player stays signed in: a guest login could open another saved game. After several server errors the
    // game goes on as a guest, so that nobody is locked out.
    void OnLoginFailedEventHandler(NetworkError? error)
    {
        var failed = _loginProvider.CurrentLoginType;
        // Only errors with isHttpAPIError set are counted. Another HttpAPIError leaves the count
        // as it is, so the same type is tried again while the count is below the limit. Anything
        // else, null included, selects Guest at once.
        _accountErrors += error is HttpAPIError { isHttpAPIError: true } ? 1 : 0;
        var next = error is HttpAPIError && _accountErrors < MostAccountErrors ? failed : LoginType.Guest;
        if (next != failed && error is HttpAPIError)
            InGameMessagesService.Instance.ShowSystemMessage("Your account can't be reached.\nYou play as a guest.");
        // The fallback is stored too, so it holds until another login type is stored.
        ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, next.ToString());
        _nextLogin?.Kill();
        // Repeating the same type waits 5 seconds, so that a failing server isn't called in a
        // tight loop. A switch to Guest has no such delay, but a guest login that fails selects
        // Guest again and therefore waits.
        _nextLogin = Jobs.After(next == failed ? LoginRetrySeconds : 0, _loginProvider.StartLoginProcess, this);
    }

    /// <summary>
    /// Starts no login itself. It stops the pending retry and covers the game until the login has
    /// run again.
    /// </summary>
    void OnForceReloginEventHandler()
    {
        _nextLogin?.Kill();
        ToggleLoaderScreen(true);
    }

    void OnReceivedUserDataEventHandler(LoginCompletedData data)
    {
        _nextLogin?.Kill();
        _accountErrors = 0;
        // An exception in one step skips all later steps and ends in the log instead of reaching
        // the provider.
        try
        {
            var user = data.user!;
            ClientEventManager.SendEvent(ClientEventManager.LoginCompleted);
            ClientEventManager.SendEvent(new AnalyticEvent(ClientEventManager.UserId, AdjustEventsManager.UserId).With("guid", user.guid));
            // Cleared before UpdateUserData, so that readers of the stored data get the emptied
            // fields for a guest.
            if (_loginProvider.CurrentLoginType == LoginType.Guest)
                user.playerData.fb = user.playerData.img = "";
            if (_loginProvider.CurrentLoginType == LoginType.Facebook && user.isAvailableToCollectFacebookLoginPrize)
                FacebookLoginButton.CollectFacebookLoginReward();
            user.winnings.forceUpdate = true;
            DataLayer.Instance.UpdateUserData(user);
            // Has to precede the IsFtueRunning check below, which asks about the tutorial that is
            // set up here.
            TutorialService.Instance.Initialize(user.tutorialForUI);

            // This raises LoginCompleted. Its listeners read the user data that was stored above.
            GameManager.Initialize(_loginProvider);
            SaleService.Instance.Initialize(data.IAPManager);
            // IsDev also reads the isDev flag of the stored user, so this check has to follow
            // UpdateUserData.
            if (GameManager.IsDev())
                DebugPanelUI.Create();
            MatchManager.Instance.InitBoard();
            if (!TutorialService.IsFtueRunning)
                Feature.GameplayMissionsBar.GameplayMissionsBarService.Instance.Initialize();
            GetSalesCommand.Preload();
            SoundController.GetClip(SoundController.BoardTheme, SoundController.PlayMusic).Run();
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"InitManager: Error in {nameof(OnReceivedUserDataEventHandler)}, ex -> {exception}", exception);
        }
    }

    async Task OnLoadingAssetsCompletedEventHandler()
    {
        // Taken before the waits, so that the checks below ask about the login this load belongs
        // to, even if Current has changed by then.
        var session = LoginSession.Current;
        // Polls every 100 ms and has no upper limit, unlike the wait for the board.
        while (!SaleService.IsIAPInitialized())
        {
            VexoLog.Log("InitManager: WAITING!");
            await Until.Passed(100);
        }

        VexoLog.Log("InitManager: IAP READY!");

        // The board would be built more slowly if popups were loaded at the same time. So this waits for the board, but at most
        // MillisecondsForBoard.
        await Task.WhenAny(
            Until.True(() => MatchManager.Instance.IsWaitingForPlayerTurn || session.IsOver), Until.Passed(MillisecondsForBoard));
        // A relogin during the waits has shown the loader again. Going on would close it in the
        // middle of the new login.
        if (session.IsOver)
            return;

        _loaderScreen.CloseScreen();
        _loginScreen.CloseScreen();
        _versionDetailsContainer.SetActive(false);
        PopupManager.Instance.InitPopupManager();
        new LoginPopupsFlowCommand().Execute();
        Events.AppLoadingCompletedEvent.Invoke();
        ScreenRecorder.StartIfAllowed();
    }
}
