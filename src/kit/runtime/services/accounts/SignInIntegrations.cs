namespace Zentro.Services;

public sealed class FacebookIntegration : Integration
{
    /// <summary>
    /// Set by the game. Opens the game's sign-in window, and calls the given action with the token, or with null if the sign-in failed.
    /// </summary>
    public static Action<Action<string?>>? LogIn { get; set; }

    public override string GetName() => "Facebook";

    public void SignIn(Action<string>? onSuccess, Action? onFailed) => (LogIn ?? (answer => answer(null)))(token =>
    {
        if (token == null)
            onFailed?.Invoke();
        else
            onSuccess?.Invoke(token);
    });
}

public sealed class PlayfabIntegration : Integration
{
    public AuthData authData => App.data.GetModule<AuthData>();

    [ReferenceValue("IsLoggedIn")]
    public static int IsLoggedInReferenceValue() => 0;

    [ReferenceValue("HasLoginFeature")]
    public static int HasLoginFeature() => 0;

    public override string GetName() => "Playfab Core";

    public override bool HasAllNecessarySDK() => false;

    public bool IsLoggedIn() => false;
}

public sealed class SignInWithAppleIntegration : Integration
{
    public override string GetName() => "Sign in with Apple";

    public override bool HasAllNecessarySDK() => false;

    /// <summary>This sign-in exists only on iOS.</summary>
    public bool IsSupportedPlatform() => false;
}
