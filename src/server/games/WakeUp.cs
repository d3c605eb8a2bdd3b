using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="CoinsPerStranger">
/// The coins for hitting a light that shows a captain (a made-up player) who isn't a friend. Captains fill the ring of lights if there are
/// too few friends.
/// </param>
/// <param name="Stages">The multiplier of the coins and the speed of the ring: first for no light hit, then for one, and so on.</param>
sealed record WakeUpNumbers(
    int FriendsRequired, double HoursBetweenGames, long CoinsPerFriend, long CoinsPerStranger, WakeUpStage[] Stages, Prize[] Chest)
    : IChecked
{
    public const int Lights = 10;

    public void Check(NumberCheck check)
    {
        check.That(Stages.Length == Lights + 1, $"stages: the dial is drawn with {Lights + 1}.");
        check.That(Stages.All(stage => stage is { Multiple: > 0, Speed: > 0 }), "stages: multiples and speeds must be above 0.");
        check.Positive(HoursBetweenGames);
        check.Positive(CoinsPerFriend);
        check.Positive(CoinsPerStranger);
        check.That(check.Numbers<CastNumbers>().Names.Length >= Lights, $"the cast must fill {Lights} lights.");
    }
}

sealed record WakeUpStage(int Multiple, float Speed);

sealed class WakeUpState
{
    /// <summary>The ids of the captains on the ring's lights. Empty between two games.</summary>
    public long[] Ring { get; set; } = [];

    /// <summary>The lights that were hit, in order.</summary>
    public List<int> Hits { get; set; } = [];
    public long Coins { get; set; }
    public bool IsAwake { get; set; }
    public DateTime Next { get; set; }

    /// <summary>What the client was told last: true if the player has enough friends to play.</summary>
    public bool IsAnnounced { get; set; }

    internal bool IsBegun => Hits.Count > 0;
    internal bool IsWon => Hits.Count == WakeUpNumbers.Lights;
    internal bool IsOver => IsAwake || IsWon;
}

/// <summary>
/// The wake-up game: the player stops a turning ring of lights. A light that is hit for the first time wins coins. A light that is hit
/// again wakes the sleeping Tumbo and ends the game. Hitting every light once also wins a chest.
/// </summary>
sealed class WakeUp(WakeUpNumbers numbers) : IFeature
{
    const int Lights = WakeUpNumbers.Lights;
    const int LockedCode = 1;

    public void Map(FeatureMap map)
    {
        map.State<WakeUpState>("wake-up");
        map.Command("tumbo/get_tumbo", Open);
        map.Command("tumbo/click_tumbo", Stop);
        map.Command("tumbo/collect_tumbo_rewards", Collect);
        map.Hear<TimePassed>((call, _) => CatchUp(call, call.State<WakeUpState>()));
        map.Hear<LoggingIn>(Announce);
        map.Hear<CommandDone>((call, _) => PushChange(call));
    }

    // If the friends' state can't be read, the player counts as having no friends, so that a login still works.
    static List<long> FriendsOf(Call call) =>
        call.Player.Unreadable.Contains(call.Feature<Friends>()) ? [] : call.State<FriendsState>().Friends;

    static long[] RingOf(Call call, WakeUpState game) =>
        game.Ring.Length > 0 ? game.Ring : [.. FriendsOf(call).Union(call.Captains.Select(captain => captain.Id)).Take(Lights)];

    static JsonObject Light(Call call, WakeUpState game, long id, int light)
    {
        var record = call.Captain(id)?.Profile() ?? [];
        var isKey = game.IsWon ? game.Hits[^1] == light : game.Hits.Count == Lights - 1 && !game.Hits.Contains(light);
        record["isClicked"] = game.Hits.Contains(light);
        record["isKey"] = isKey && !game.IsAwake;
        return record;
    }

    static JsonObject Show(WakeUpStage stage) => new() { ["multiple"] = stage.Multiple, ["speed"] = stage.Speed };

    bool HasCrew(Call call, WakeUpState game) => game.IsBegun || FriendsOf(call).Count >= numbers.FriendsRequired;

    bool CanStop(Call call, WakeUpState game) =>
        !game.IsOver && (game.IsBegun || (HasCrew(call, game) && call.IsDue(game.Next)));

    void CatchUp(Call call, WakeUpState game) => game.Next = call.Within(TimeSpan.FromHours(numbers.HoursBetweenGames), game.Next);

    void Announce(Call call, LoggingIn login)
    {
        var game = call.State<WakeUpState>();
        login.User["isTumboAvailable"] = game.IsAnnounced = call.IsOpen(Gate.Tumbo) && HasCrew(call, game);
        login.User["tumboNextDate"] = game.IsBegun || game.Next <= call.Now ? null : game.Next;
    }

    void PushChange(Call call)
    {
        var game = call.State<WakeUpState>();
        if (!call.IsOpen(Gate.Tumbo) || HasCrew(call, game) == game.IsAnnounced)
            return;

        game.IsAnnounced = !game.IsAnnounced;
        call.Push("is_tumbo_available", new JsonObject { ["isTumboAvailableByNumberOfFriends"] = game.IsAnnounced });
    }

    // The ring's captains are stored when it begins to turn. Otherwise a new friend would shift them while the player takes aim.
    JsonObject Open(Call call)
    {
        call.RequireOpen(Gate.Tumbo);
        var game = call.State<WakeUpState>();
        if (!game.IsBegun)
            game.Ring = [];
        if (CanStop(call, game))
            game.Ring = RingOf(call, game);
        return Describe(call);
    }

    JsonObject Describe(Call call)
    {
        var game = call.State<WakeUpState>();
        return new JsonObject
        {
            ["isSuccess"] = true,
            ["code"] = HasCrew(call, game) ? 0 : LockedCode,
            ["multiplesAndSpeedsByClickIndex"] = Wire.List(numbers.Stages, Show),
            ["currentMultipleAndSpeed"] = Show(numbers.Stages[game.Hits.Count]),
            ["currentCoins"] = game.Coins,
            ["friendsData"] = Wire.List(RingOf(call, game).Index(), light => Light(call, game, light.Item, light.Index)),
            ["isCollectAvailable"] = game.IsOver,
            ["isClickTumboAvailable"] = CanStop(call, game),
            ["isStartTumboAvailable"] = CanStop(call, game) && !game.IsBegun,
            ["numberOfFriendsClicked"] = game.Hits.Count,
            ["numberOfFriends"] = FriendsOf(call).Count,
            ["numberOfFriendsRequired"] = numbers.FriendsRequired,
            ["keyOpeningIndex"] = Lights,
            ["nextDate"] = game.Next > call.Now ? game.Next : call.Now,
            ["isUserHaveFriendRequests"] = call.State<FriendsState>().Requests.Count > 0,
        };
    }

    JsonObject Stop(Call call)
    {
        call.RequireOpen(Gate.Tumbo);
        var (game, light) = (call.State<WakeUpState>(), call.Index("clickIndex", Lights));
        call.Require(CanStop(call, game), "The ring isn't turning.");

        game.Ring = RingOf(call, game);
        game.IsAwake = game.Hits.Contains(light);
        if (!game.IsAwake)
        {
            var coins = FriendsOf(call).Contains(game.Ring[light]) ? numbers.CoinsPerFriend : numbers.CoinsPerStranger;
            game.Coins += Catalogue.CoinsHere(call, coins);
            game.Hits.Add(light);
        }
        return Describe(call);
    }

    JsonObject Collect(Call call)
    {
        var game = call.State<WakeUpState>();
        call.Require(game.IsOver, "The game isn't over.");

        var multiple = numbers.Stages[game.Hits.Count].Multiple;
        var chest = call.Grant(game.IsWon ? Catalogue.Fit(call, numbers.Chest) : [], "tumbo_chest", Delivery.Pushed);

        // The client shows the chest's prizes first, which may include coins, and ignores a coin total that is older than the one it has.
        // So the coins of the game itself are added last.
        call.Player.Coins.Add(game.Coins * multiple);
        var coins = call.Player.Winnings();
        coins["vexoCoinsBeforeMultiple"] = game.Coins;
        coins["vexoCoinsDelta"] = game.Coins * multiple;
        var answer = new JsonObject
        {
            ["isSuccess"] = true,
            ["vexoCoinsResult"] = coins,
            ["numberOfAvailableBuildingToBuild"] = call.Buildable,
            ["readMessagesResult"] = chest,
            ["friendsClicked"] = Wire.List(game.Hits, light => Light(call, game, game.Ring[light], light)),
            ["multiple"] = multiple,
            ["numberOfFriends"] = FriendsOf(call).Count,
            ["numberOfMaxFriends"] = Lights,
            ["nextDate"] = game.Next = call.Now.AddHours(numbers.HoursBetweenGames),
        };
        game.Ring = [];
        game.Hits = [];
        game.Coins = 0;
        game.IsAwake = false;
        return answer;
    }
}
