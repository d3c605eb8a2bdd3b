using System.Text.Json.Nodes;

namespace Gemtide.Server;

public enum AccountKind { Facebook, Google, Apple }

public sealed class AccountsState
{
    public List<AccountKind> Kinds { get; set; } = [];
    public bool HasPrize { get; set; }
    public DateTime? LastOffer { get; set; }
}

/// <param name="OfferFromLevel">From this level on, guests are asked every few days to sign in.</param>
sealed record AccountNumbers(Prize FirstSignIn, int OfferFromLevel, double DaysBetweenOffers);

/// <summary>
/// Lets players sign in with test accounts, whose id is the hash of their token. An account's first sign-in links it to the guest who is
/// playing, or to a new player if the guest has an account of this kind already. Later sign-ins log in as the linked player.
/// </summary>
sealed class Accounts(AccountNumbers numbers, string guestName) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.State<AccountsState>("accounts");
        map.OpenCommand("login/login_by_facebook", visit => SignIn(visit, AccountKind.Facebook, "facebookProfile", "id", "first_name"));
        map.OpenCommand("login/loginByGoogle", visit => SignIn(visit, AccountKind.Google, "google_data", "id", "userName"));
        map.OpenCommand("login/login_by_apple", visit => SignIn(visit, AccountKind.Apple, "appleData", "appleID", "first_name"));
        map.Command("login/collect_facebook_login_prize", CollectPrize);
        map.Hear<LoggingIn>((call, login) => Describe(call, call.State<AccountsState>(), login.User));
    }

    Prize[] FirstPrize(Call call) => Catalogue.Fit(call, [numbers.FirstSignIn]);

    // The prize is due only once the player can use it.
    bool IsPrizeDue(Call call, AccountsState state) =>
        state.Kinds.Contains(AccountKind.Facebook) && !state.HasPrize && FirstPrize(call).Length > 0;

    JsonObject SignIn(Visit visit, AccountKind kind, string recordKey, string idKey, string nameKey)
    {
        var account = visit.Request[recordKey];
        var (id, token) = (account[idKey].Text, account["id_token"].Text);
        if (token is not { Length: >= 32 } || !Wire.Hash(token).Equals(id, StringComparison.OrdinalIgnoreCase))
            throw new Refusal("The token is not this account's.");

        var secret = Login.SecretOf($"{kind} {token}");
        if (visit.Api.Players.FindBySecret(secret) is not { } player)
        {
            player = Adopt(visit, kind, secret);
            visit.Api.Change(player, call => Join(call, kind, id!, account[nameKey].Text));
        }

        return Login.Admit(visit.Api, player, secret, isGuest: false);
    }

    static long Adopt(Visit visit, AccountKind kind, string secret)
    {
        var api = visit.Api;
        if (api.Players.Identify(visit.Request) is not { } guest || api.Read(guest).State<AccountsState>().Kinds.Contains(kind))
            return api.Map.Find<Login>().AddPlayer(api, secret);

        api.Players.AddSecret(guest, secret);
        return guest;
    }

    void Join(Call call, AccountKind kind, string id, string? name)
    {
        call.State<AccountsState>().Kinds.Add(kind);
        if (kind == AccountKind.Facebook)
            call.Player.FacebookId = id;
        if (call.Player.Name == guestName)
            call.Player.Name = Profiles.Clean(name) ?? guestName;
    }

    void Describe(Call call, AccountsState state, JsonObject user)
    {
        user["isGuest"] = state.Kinds.Count == 0;
        user["isAvailableToCollectFacebookLoginPrize"] = IsPrizeDue(call, state);
        user["loginPrizes"] = new JsonObject { ["facebookLoginPrizes"] = Prize.Show(state.HasPrize ? [] : FirstPrize(call)) };

        var lastOffer = call.Past(state.LastOffer ?? call.Player.Created);
        state.LastOffer = lastOffer;
        if (state.Kinds.Count > 0 || call.Player.Level < numbers.OfferFromLevel || call.Now < lastOffer.AddDays(numbers.DaysBetweenOffers))
            return;

        state.LastOffer = call.Now;

        // A login shows only the first few popups of this list. So the offer to sign in goes before the treat streak, which the player can
        // also open by a button.
        if (user["popupsFlowSettings"]?["loginPopups"] is JsonArray popups)
            popups.Insert(popups.TakeWhile(popup => (string?)popup != "TreatStreak").Count(), "ConnectToFacebook");
    }

    JsonObject CollectPrize(Call call)
    {
        var state = call.State<AccountsState>();
        call.Require(IsPrizeDue(call, state), "There is no prize to collect.");
        state.HasPrize = true;
        call.Grant(FirstPrize(call), "facebook_login", Delivery.Pushed);
        return [];
    }
}
