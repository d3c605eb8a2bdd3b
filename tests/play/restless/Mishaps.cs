using Gemtide.Server;
using Vexo.Services;
using Vexo.Services.Tutorial;

namespace Gemtide.Testing;

/// <summary>Lets things go wrong outside of the game, and knows which errors in the log they explain.</summary>
sealed class Mishaps(PlayedGame game, Random random)
{
    static readonly (string Name, Fault Fault)[] Breaks =
    [
        ("refused", Faults.Refused), ("silence", Faults.Silence), ("dropped", Faults.Dropped), ("cut", Faults.Cut),
        ("500", Faults.Status(500)), ("503", Faults.Status(503)), ("6 s late", Faults.Late(6)), ("18 s late", Faults.Late(18)),
    ];

    /// <summary>Parts of the errors that the game logs when a request has failed.</summary>
    static readonly string[] FailedRequests =
    [
        "cant reach host", "<<< HTTP ERROR <<<", "Code-InternalServerError", "Code-503", "Failed to get response", "Network error",
        "AssetBundlesManager: Failed downloading", "OnFailedDownloading bundle", "Error downloading sprite", "Can't find avatar id",
        "Can't find asset for collection", "Can't find collection's logo asset", "SaleService: Failed getting", "the receipt is kept",
        "There was an error while showing", "[CP] Exception while trying to execute click",
        "GetPopupCommand: Command failed!", "Could not download asset", "Request failed with status code 50", "The request has timed out.",
        "This usually means that there is no connection to the server.", "Could not retrieve data from the server", "isn't open yet.",
        "database or disk is full", "Error loading location",
    ];

    static readonly string[] HalfAnswers =
    [
        "JsonReaderException", "Unexpected end", "Error parsing JSON", "EngineError-", "is not well-formed", "is no configuration",
        "is no design record", "can't be opened: it has", "The text ends before its root is closed.",
    ];

    /// <summary>
    /// Refusals of repeated requests. The game repeats a request if its answer was lost, but the server may have carried it out already.
    /// </summary>
    static readonly string[] Repeats =
    [
        "There is no spin left.", "This wheel isn't on offer.", "The building is finished.", "This sale isn't running.",
        "This target was not offered.", "The game isn't over.", "That is not the island being built.",
        "Today's treat is collected.", "This challenge has no prize due.",
    ];

    /// <summary>Refusals of requests that were still allowed before the clock jumped.</summary>
    static readonly string[] TooLate =
    [
        "This sale isn't running.", "SaleService: Failed getting data for saleId", "This prize isn't due yet.",
        "The next gift isn't there yet.", "The dig is over.", "Today's treat is collected.",
    ];

    static readonly double[] Hours = [0.05, 0.5, 3, 13, 25, 80, 200];

    /// <summary>
    /// Refusals because coins or moves were spent without the game's knowledge, on another device or by a request whose answer was lost.
    /// </summary>
    static readonly string[] Spent = ["Not enough coins.", "Not enough moves."];

    float _healsAt;
    bool _isDiskFull;
    bool _hasCutAnswers;
    bool _hasSetTheClock;
    bool _hasSpentElsewhere;
    bool _hasGivenSpins;

    /// <summary>True if a request or its answer may have been lost since the last <see cref="Forget"/>.</summary>
    public bool HasBrokenTheLine { get; private set; }

    /// <summary>
    /// Lets one random thing go wrong, and returns its description. Only if <paramref name="isStorm"/> is true may the server, the disk or
    /// the connection fail.
    /// </summary>
    public string Strike(bool isStorm) => random.Next(isStorm ? 20 : 8) switch
    {
        0 => Relogin(),
        1 => LeaveWindow(),
        2 => Resize(),
        3 => SendGift(),
        4 => PlayElsewhere(),
        5 => SlowDown(),
        6 or 7 => SetClock(),
        8 or 9 => StopServer(),
        _ => LeaveAlone(),
    };

    /// <summary>Makes the disk, the downloads or the connection fail, while the server keeps running.</summary>
    public string LeaveAlone() => random.Next(4) switch
    {
        0 => FillDisk(),
        1 => LoseBundles(),
        _ => BreakLine(),
    };

    public void HealWhenDue()
    {
        if (Time.UnscaledNow >= _healsAt)
            Heal();
    }

    public void Heal()
    {
        game.Network.Heal();
        MendServer();
    }

    public void Forget() => HasBrokenTheLine = _hasSetTheClock = _hasCutAnswers = _hasSpentElsewhere = _hasGivenSpins = false;

    // The first three errors can appear although nothing went wrong: closing the sign-in window counts as a failed login, the popup of the
    // treats is given up when its data takes more than a few seconds, and a database that was deleted in the last run is restored now.
    public bool Excuses(string error) => error.Contains("Facebook login cancelled")
        || error.Contains("error in the ShowTreatStreakPopupCommand")
        || error.Contains("was missing or empty. Players restored: 1.")
        || (HasBrokenTheLine && FailedRequests.Concat(Repeats).Any(error.Contains))
        || (_hasCutAnswers && HalfAnswers.Any(error.Contains))
        || (_hasSetTheClock && TooLate.Any(error.Contains))
        || ((_hasSpentElsewhere || HasBrokenTheLine) && Spent.Any(error.Contains))
        || (_hasGivenSpins && error.Contains("This wheel isn't on offer."));

    public string Relogin()
    {
        if (GameManager.IsConnected())
            GameManager.Instance.InvokeRelogin();
        return "relogin";
    }

    string LeaveWindow()
    {
        var away = TimeSpan.FromHours(random.Pick(Hours));
        game.Focus(false);
        game.Pause(true);
        game.Clock.Advance(away);
        game.Pause(false);
        game.Focus(true);
        _hasSetTheClock = true;
        return $"away for {away}";
    }

    string Resize()
    {
        var (width, height) = random.Pick(TestHost.Windows);
        game.Resize(width, height);
        return $"window {width}x{height}";
    }

    // Without these gifts, the robot would never see prizes that take weeks to win.
    string SendGift()
    {
        var gift = random.Pick(Enum.GetValues<Gift>());
        var prize = gift switch
        {
            Gift.Coins => new Prize(gift, 3_000_000),
            Gift.ExtraMoves => new Prize(gift, 60),
            Gift.CardDeck => new Prize(gift, 2, (Deck)random.Next(1, 6)),
            _ => new Prize(gift, random.Next(1, 4), Percent: gift == Gift.BuildFrenzo ? 25 : 0),
        };
        _hasGivenSpins |= gift == Gift.RainbowWheel;
        ChangePlayer(call =>
        {
            if (call.IsOpen(gift switch { Gift.PickAxe => Gate.Dig, Gift.Popsicle => Gate.TreatStreak, _ => Gate.CoinStore }))
                call.Grant(prize, PrizeMessageService.LOGIN_BY_FACEBOOK_REWARD, Delivery.Pushed);
        });
        return $"gift of {prize.Gift}";
    }

    // Changes the player on the server, as if they also played on another device. Without this, the robot would never run out of coins or
    // moves, and would win only a few packs.
    string PlayElsewhere()
    {
        var spendsAll = random.Next(2) == 0;
        _hasSpentElsewhere |= spendsAll;
        ChangePlayer(call =>
        {
            var player = call.Player;
            if (spendsAll)
            {
                player.Coins.Set(0);
                player.Moves.Set(random.Next(3));
            }

            foreach (var pack in random.GetItems<char>("AATTSMC", 3))
                player.Board[random.Next(Boards.Rows)][random.Next(Boards.Columns)] = Boards.IdOf(pack);
        });
        return $"another device leaves packs on the board{(spendsAll ? " and spends all" : "")}, {Relogin()}";
    }

    void MendServer()
    {
        game.StartServer();
        if (_isDiskFull)
            game.Server.Api.Database.Execute("PRAGMA max_page_count = 4294967294");
        _isDiskFull = false;
    }

    void ChangePlayer(Action<Call> change)
    {
        MendServer();
        if (GameManager.IsConnected() && !TutorialService.IsFtueRunning)
            game.Server.Run(change, GameManager.GetUserId());
    }

    string SlowDown()
    {
        var seconds = random.Pick([0.2, 0.7, 3]);
        game.Network.Always("", (ask, timeOut) => Faults.Late(seconds * random.NextDouble())(ask, timeOut));
        _healsAt = Time.UnscaledNow + random.Next(10, 60);
        return $"answers take up to {seconds} s and overtake each other";
    }

    string SetClock()
    {
        var jump = random.Next(4) == 0
            ? TimeSpan.FromDays(1) - Clock.UtcNow.TimeOfDay - TimeSpan.FromSeconds(random.Next(30))
            : TimeSpan.FromHours(random.Pick(Hours) * (random.Next(3) == 0 ? -1 : 1));
        game.Clock.Shift(jump);
        _hasSetTheClock = true;
        return $"clock set by {jump}";
    }

    string StopServer()
    {
        game.StopServer();
        var losesDatabase = random.Next(2) == 0;
        if (losesDatabase)
            File.Delete(Path.Combine(Folders.Server, "server.db"));
        return $"server down for {BreakFor()} s{(losesDatabase ? ", and its database is gone" : "")}";
    }

    // SQLite raises max_page_count to the number of pages that the database has now. Writing more than that fails, as on a full disk.
    string FillDisk()
    {
        MendServer();
        game.Server.Api.Database.Execute("VACUUM; PRAGMA max_page_count = 1");
        _isDiskFull = true;
        return $"disk full for {BreakFor()} s";
    }

    string LoseBundles()
    {
        game.Network.LoseBundles();
        foreach (var bundle in Directory.CreateDirectory(Path.Combine(Folders.Data, "Assets")).GetFiles("*", SearchOption.AllDirectories))
            bundle.Delete();
        return $"all bundles gone, also from the server for {BreakFor()} s";
    }

    string BreakLine()
    {
        var (name, fault) = random.Pick(Breaks);
        var seconds = BreakFor();
        _hasCutAnswers |= fault == Faults.Cut;
        if (random.Next(2) == 0)
        {
            game.Network.Always("", fault);
            return $"all requests {name} for {seconds} s";
        }

        game.Network.Always("", (ask, timeOut) => random.Next(3) == 0 ? fault(ask, timeOut) : ask());
        return $"some requests {name} for {seconds} s";
    }

    int BreakFor()
    {
        var seconds = random.Pick([1, 3, 8, 25, 50]);
        (_healsAt, HasBrokenTheLine) = (Time.UnscaledNow + seconds, true);
        return seconds;
    }
}

static class Dice
{
    public static T Pick<T>(this Random random, IReadOnlyList<T> items) => items[random.Next(items.Count)];
}
