using System.Security.Cryptography;
using System.Text;

namespace VexoCore.Providers.Login;

/// <summary>
/// Stands in for an account with a sign-in service. Only this player's folder can make its token, and its id is the token's hash,
/// so that a server can check a claim without asking anybody.
/// </summary>
public sealed class TestAccount(LoginType kind, string name)
{
    public string Name => name;

    /// <summary>Enough to log in, so it belongs in no log.</summary>
    public string Token { get; } = Device.SecretFor($"account/{kind}/{name.ToLowerInvariant()}");

    public string Id => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Token)));

    public static bool IsRemembered(LoginType kind) => Settings.Has(KeyOf(kind));

    public static string RememberedName(LoginType kind) => Settings.GetString(KeyOf(kind));

    /// <summary>Answers at once with the remembered account, or opens the window and returns it. Null means cancelled.</summary>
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
