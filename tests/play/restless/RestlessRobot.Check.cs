using Gemtide.Server;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using Zentro;

namespace Gemtide.Testing;

sealed partial class RestlessRobot
{
    const float SecondsToComeToRest = 400;
    const float SecondsOfCalm = 3;

    // How long the player may wait for a result or an error message. This is enough for a move that reaches the server only at the last
    // attempt, and for its whole cascade.
    const float SecondsWithoutWord = 30;

    static readonly string[] WaysOut = ["close", "background", "stop", "cancel", "back"];

    PlayerState Player => _game.Server.ReadPlayer(GameManager.GetUserId());

    bool IsBoardInReach => _game.IsBoardPlayable && Target.Covering(_game.PixelOf(new int2(Boards.Columns / 2, Boards.Rows / 2))) == null;

    bool IsCalm => GameManager.IsConnected() && !TutorialService.IsFtueRunning && !PopupManager.IsAnyPopupInQueue() && IsBoardInReach
        && MatchManager.Instance.IsAtRest && _game.Network.Unanswered == 0 && _game.Server.IsConnected(GameManager.GetUserId())
        && !GainsUnderWay.Any();

    static bool IsWayOut(Target target) => WaysOut.Contains(target.Object.Name);

    void Check()
    {
        Note("stops to check");
        _mishaps.Heal();
        _game.SecondsPerFrame = 0.1f;
        CloseWhatIsOpen();

        // If an answer was lost, the game may not know the right totals before the next answer, so they are compared only after the move
        // below.
        if (!_mishaps.HasBrokenTheLine)
            AssertAgreement();
        AssertLogIsClean();
        AskInTrouble();
        PlayMove();
        CloseWhatIsOpen();

        // A deck of cards whose popup could not be loaded opens at the next login.
        if (Player.State<AlbumState>().Unopened.Count > 0)
        {
            Note(_mishaps.Relogin());
            CloseWhatIsOpen();
        }
        AssertAgreement();
        Checks++;
    }

    void CloseWhatIsOpen()
    {
        var (start, calmSince) = (Time.UnscaledNow, Time.UnscaledNow);
        for (; !IsCalm || Time.UnscaledNow < calmSince + SecondsOfCalm; _game.Pass(0.4f))
        {
            if (IsCalm)
                continue;

            if (Time.UnscaledNow > start + SecondsToComeToRest)
                throw new TimeoutException($"No way leads back to the board. In front: {PopupManager.Instance.CurrentPopup?.popupName}.");
            CloseSomething();
            calmSince = Time.UnscaledNow;
        }
    }

    void CloseSomething()
    {
        if (TutorialService.IsFtueRunning && _random.Next(4) > 0)
        {
            _pupil.Act();
            return;
        }

        var targets = Target.All(_random).FindAll(target => target.Object.Get<Control>() is not { IsInteractable: false });
        var isBare = MatchManager.Instance.IsInFront && targets.Exists(target => target.Path.EndsWith("counters/menu"));
        if (targets.Find(IsWayOut) is { } wayOut && (isBare || _random.Next(10) > 0))
            Tap(wayOut.Pixel, wayOut.Path);
        else if (!isBare && targets.Count > 0 && _random.Pick(targets) is var any)
            Tap(any.Pixel, any.Path);
    }

    /// <summary>
    /// Checks that players who ask for something while the network or the disk fails either get it or are told that it failed.
    /// </summary>
    void AskInTrouble()
    {
        Note($"asks for something amid trouble: {_mishaps.LeaveAlone()}");
        var board = Boards.Picture(_game.ShownBoard());
        _game.Notices.Clear();
        if (_random.Next(2) == 0)
            SwipeBestMove();
        else
            PressInMenu();
        _game.Until(() => _game.Notices.Count > 0 || IsServed(), SecondsWithoutWord, "the player is served, or told of a failure");
        Note(_game.Notices.Count > 0 ? "is told" : "gets it");
        _mishaps.Heal();
        CloseWhatIsOpen();

        bool IsServed() => PopupManager.Instance.CurrentPopup != null || MatchManager.Instance.IsLocationShown
            || (Boards.Picture(Player.Board) is var stored && stored != board && stored == Boards.Picture(_game.ShownBoard()));
    }

    void PressInMenu()
    {
        _game.InMenu();
        var shortcuts = Target.All(_random)
            .FindAll(target => target.Object.Name.StartsWith("to-") && target.Object.Get<Control>()!.IsInteractable);

        // If a popup has just opened in front of the shortcuts, none of them can be tapped.
        if (shortcuts.Count > 0 && _random.Pick(shortcuts) is var shortcut)
            Tap(shortcut.Pixel, shortcut.Path);
    }

    void SwipeBestMove()
    {
        var cells = MatchManager.FindMovesByServer();
        Note("plays the best move");
        _game.Swap(cells[0].coordinate, cells[^1].coordinate);
    }

    void PlayMove()
    {
        for (var tries = 0; DataLayer.Instance.Winnings!.moves < DataLayer.Instance.CurrentMovesBet; tries++)
        {
            Assert.True(tries < 10, "The moves don't come back.");
            Note("waits for moves");
            _game.Clock.Advance(TimeSpan.FromMinutes(3));
            _game.Pass(10);
            CloseWhatIsOpen();
        }

        var before = Player;
        SwipeBestMove();
        _game.Until(() => Boards.Picture(before.Board) != Boards.Picture(Player.Board), 5, "the board takes a move");
    }

    void AssertAgreement()
    {
        // The server may have just added moves or a raid that the game doesn't show yet, so this waits and compares again.
        for (var tries = 0; tries < 2 && !Shown().Equals(Stored()); tries++)
            CloseWhatIsOpen();
        Assert.True(Shown() == Stored(), $"The game shows {Shown()}\nbut the server has {Stored()}");

        string Shown()
        {
            var user = GameManager.GetUserData()!;
            return Describe(_game.Counters, user.level.levelNumber, user.amountOfNotDisplayedStamps, decks: 0, _game.ShownBoard());
        }

        string Stored()
        {
            var player = Player;
            var album = player.State<AlbumState>();
            var counters = (player.Coins.Total, player.Moves.Total, player.Shields.Total, player.Stars);
            return Describe(counters, player.Level, album.Unseen.Count, album.Unopened.Count, player.Board);
        }

        static string Describe((long, long, long, long) counters, int level, int newCards, int decks, int[][] board) =>
            $"coins, moves, shields, stars {counters}, level {level}, {newCards} new cards, {decks} decks to open, "
            + Boards.Picture(board).ReplaceLineEndings("/");
    }

    void AssertLogIsClean()
    {
        var errors = _game.Errors.Concat(_game.Warnings).Where(error => !_mishaps.Excuses(error)).Distinct().ToList();
        Assert.True(errors.Count == 0, $"The log holds errors that no mishap explains:\n{string.Join("\n", errors)}");
    }
}
