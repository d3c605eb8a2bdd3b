/*
 * Builds the list of everything the game server can do. GameApi calls Create once, in its
 * constructor, and wraps the list in a FeatureMap, from which it takes the commands, the kinds of
 * state and the database tables. The same feature objects therefore serve every player, and what
 * belongs to one player is kept in that player's states instead.
 */
namespace Gemtide.Server;

/// <summary>
/// A feature takes part only if it is listed here, and its place decides when it hears of an event.
/// GameApi tells TimePassed before a command and CommandDone after it, so MoveRefill, for example,
/// hears of the passed time before BoardPlay does. Some number files serve several features:
/// "raids" goes to Attacks, Steals and Raiders, and "cast" to Cast, Profiles and Attacks, so a
/// change in one of them affects all of these.
/// </summary>
static class Features
{
    /// <summary><see cref="Call.Tell"/> calls the features in the order of this list.</summary>
    public static IFeature[] Create(ContentFiles content, Tuning tuning) =>
    [
        new Login(tuning.Game.NewPlayer),
        new UserRecord(content.User(), tuning.Game.FeatureLevels),
        new ClientReports(),
        new Counters(),
        new Cast(content.Numbers<CastNumbers>("cast")),
        new MoveRefill(tuning.Game.Moves),
        new BoardPlay(tuning),
        new Boosts(content.Numbers<BoostNumbers>("boosts")),
        new Notifications(),
        new Coupons(content.Numbers<CouponNumbers>("coupons")),
        new Missions(content.Numbers<MissionNumbers>("missions")),
        new Challenges(content.Numbers<ChallengeNumbers>("challenges")),
        new Tournament(content.Numbers<TournamentNumbers>("tournament")),
        new Claws(tuning.Game.ClawPrizes),
        new Village(content.Numbers<VillageNumbers>("village")),
        new Friends(content.Numbers<FriendsNumbers>("friends")),
        new Invitations(content.Numbers<InvitationNumbers>("invitations")),
        new StarRanking(),
        new Profiles(content.Numbers<CastNumbers>("cast").Avatars),
        new Support(),
        new LegalPages(),
        new Accounts(content.Numbers<AccountNumbers>("accounts"), tuning.Game.NewPlayer.Name),
        new Attacks(content.Numbers<RaidNumbers>("raids"), content.Numbers<CastNumbers>("cast").StarsPerIsland),
        new Steals(content.Numbers<RaidNumbers>("raids")),
        new Raiders(content.Numbers<RaidNumbers>("raids")),
        new Album(content.Numbers<AlbumNumbers>("album")),
        new Catalogue(content.Numbers<CatalogueNumbers>("catalogue")),
        new Purchases(),
        new CoinStore(content.Numbers<StoreNumbers>("store")),
        new Wheel(content.Numbers<WheelNumbers>("wheel")),
        new EndlessSale(content.Numbers<EndlessNumbers>("endless-sale")),
        new Sales(content.Numbers<SalesNumbers>("sales")),
        new Promotions(content.Numbers<PromoNumbers>("promo"), content.Folder),
        new Treats(content.Numbers<TreatNumbers>("treats")),
        new Party(content.Numbers<PartyNumbers>("party")),
        new WakeUp(content.Numbers<WakeUpNumbers>("wake-up")),
        new Dig(content.Numbers<DigNumbers>("dig")),

        // The tutorial comes last, so that it can overrule other features, for example on which bets are allowed.
        new Tutorial(content.Numbers<TutorialNumbers>("tutorial")),
    ];
}
