/*
 * Translates the game's event names into the attribution service's tokens. `ClientEventManager`
 * asks `GetEventByName` before it tracks an event, and skips the attribution service if the result
 * is null. To send a further event there, add both a token constant and a dictionary entry.
 */
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>The attribution service's token for each event. Events without a token aren't sent to this service.</summary>
public sealed class AdjustEventsManager : VexoSingleton<AdjustEventsManager>
{
    public const string UserId = "gt01ui";
    public const string LoginCompleted = "gt02lc";
    public const string Purchase = "gt03pu";
    public const string OpenStore = "gt04os";
    public const string LevelCompleted_1 = "gt05l1";
    public const string LevelCompleted_3 = "gt06l3";
    public const string LevelCompleted_10 = "gt0710";
    public const string LevelCompleted_30 = "gt0830";
    public const string LevelCompleted_50 = "gt0950";
    public const string LevelCompleted_75 = "gt1075";
    public const string ChallengeCompletion = "gt11cc";
    public const string GoogleLogin = "gt12go";
    public const string GuestLogin = "gt13gu";
    public const string AppleLogin = "gt14ap";
    public const string FacebookLogin = "gt15fb";
    public const string AlbumCollectionCompleted = "gt16ac";
    public const string ScreenView = "gt17sv";

    /// <summary>
    /// The keys are event names and the values are tokens. Use the constants of
    /// `ClientEventManager` as keys, because a constant's text can differ from its identifier:
    /// `LevelCompleted_75` holds "LevelCompleted_74", so looking up the literal "LevelCompleted_75"
    /// finds nothing.
    /// </summary>
    static readonly Dictionary<string, string> eventsByToken = new()
    {
        [ClientEventManager.UserId] = UserId,
        [ClientEventManager.LoginCompleted] = LoginCompleted,
        [ClientEventManager.Purchase] = Purchase,
        [ClientEventManager.OpenStore] = OpenStore,
        [ClientEventManager.LevelCompleted_1] = LevelCompleted_1,
        [ClientEventManager.LevelCompleted_3] = LevelCompleted_3,
        [ClientEventManager.LevelCompleted_10] = LevelCompleted_10,
        [ClientEventManager.LevelCompleted_30] = LevelCompleted_30,
        [ClientEventManager.LevelCompleted_50] = LevelCompleted_50,
        [ClientEventManager.LevelCompleted_75] = LevelCompleted_75,
        [ClientEventManager.ChallengeCompletion] = ChallengeCompletion,
        [ClientEventManager.GoogleLogin] = GoogleLogin,
        [ClientEventManager.GuestLogin] = GuestLogin,
        [ClientEventManager.AppleLogin] = AppleLogin,
        [ClientEventManager.FacebookLogin] = FacebookLogin,
        [ClientEventManager.AlbumCollectionCompleted] = AlbumCollectionCompleted,
        [ClientEventManager.ScreenView] = ScreenView,
    };

    /// <summary>
    /// Returns null for a name without a token, for example "level_up". The match is exact,
    /// including case and spaces, so "screenview" without its trailing space isn't found either.
    /// </summary>
    public static string? GetEventByName(string name) => eventsByToken.GetValueOrDefault(name);
}
