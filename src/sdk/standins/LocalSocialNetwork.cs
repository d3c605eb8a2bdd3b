using Pelagon.Facebook;
using Parameters = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Pelagon.StandIns;

/// <summary>The player's account on the social network. The app provides a test account.</summary>
public interface ISocialAccount
{
    bool IsLoggedIn { get; }

    /// <summary>Calls <paramref name="answer"/> once, with the account's id, or with null if the player has cancelled.</summary>
    void LogIn(Action<string?> answer);
    void LogOut();
}

/// <summary>
/// A stand-in for the social network. It writes app events to the log if the player has consented.
/// Requests that involve other people, such as invitations, fail.
/// </summary>
public static class LocalSocialNetwork
{
    const string NoNetwork = "There is no social network here, only a stand-in on this computer.";

    /// <summary>Raised with true when a window of the social network covers the game, and with false when the window closes.</summary>
    internal static event Action<bool>? GameHidden;

    public static ISocialAccount? Account { get; set; }
    public static bool IsInitialized { get; private set; }
    public static bool IsLoggedIn => IsInitialized && Account is { IsLoggedIn: true };
    public static bool IsAutoLogAppEventsEnabled { get; internal set; }
    public static bool IsAdvertiserTrackingEnabled { get; internal set; }

    public static void Initialize(Action started) => MainThread.Post(() =>
    {
        IsInitialized = true;
        started();
    });

    public static void ActivateApp() => Write("app opened");

    public static void LogAppEvent(string name, float? valueToSum = null, Parameters? parameters = null) =>
        Write($"event {name} {valueToSum}".TrimEnd() + Journal.Describe(parameters));

    internal static void LogPurchase(float value, string currency, Parameters? parameters) =>
        Write($"purchase {value} {currency}{Journal.Describe(parameters)}");

    internal static void LogIn(string[] permissions, Action<LoginResult>? callback)
    {
        if (Account is null)
        {
            Request("login", callback);
            return;
        }
        Guarded.Each(GameHidden, true);
        Account.LogIn(id => MainThread.Post(() =>
        {
            Guarded.Each(GameHidden, false);
            callback?.Invoke(new LoginResult { IsLoggedIn = IsLoggedIn, Cancelled = id is null, UserId = id, Permissions = permissions });
        }));
    }

    /// <summary>
    /// The options limit what a real social network may do with the app events. This stand-in only logs their number.
    /// </summary>
    internal static void SetDataProcessingOptions(string[] options) => Write($"{options.Length} limits on the use of app events");

    internal static void LogOut() => Account?.LogOut();

    internal static void Request<T>(string request, Action<T>? callback) where T : Result, new()
    {
        Write($"can't {request}");
        MainThread.Post(() => callback?.Invoke(new T { Error = NoNetwork }));
    }

    static void Write(string line) => Journal.Write($"Social network stand-in: {line}");
}
