using System.Security.Cryptography;
using System.Text;

namespace VexoCore.Providers.Login;

/// <summary>
/// Stands in for an account of a sign-in service. The token is derived from a secret in the player's data folder. The id is the token's
/// hash, so the server can check that the two belong together.
/// </summary>
public sealed class TestAccount(LoginType kind, string name)
{
    public string Name => name;

    /// <summary>Must never appear in the log, because anyone who has the token can sign in to the account.</summary>
    public string Token { get; } = Device.SecretFor($"account/{kind}/{name.ToLowerInvariant()}");

    public string Id => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Token)));

    public static bool IsRemembered(LoginType kind) => Settings.Has(KeyOf(kind));

    public static string RememberedName(LoginType kind) => Settings.GetString(KeyOf(kind));

    /// <summary>
    /// Passes the remembered account to <paramref name="answer"/> at once and returns null. Without a remembered account, opens and returns
    /// the sign-in window. If the player cancels it, <paramref name="answer"/> gets null.
    /// </summary>
    public static TestAccountWindow? SignIn(LoginType kind, Action<TestAccount?> answer)
    {
        if (!IsRemembered(kind))
            return TestAccountWindow.Ask(Take);

        Take(RememberedName(kind));
        return null;

        void Take(string? name)
        {
            if (name != null)
                Settings.SetString(KeyOf(kind), name);
            answer(name == null ? null : new TestAccount(kind, name));
        }
    }

    public static void LogOut(LoginType kind) => Settings.Delete(KeyOf(kind));

    static string KeyOf(LoginType kind) => $"TEST_ACCOUNT_{kind}";
}
