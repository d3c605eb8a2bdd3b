using Feature.Location;
using Vexo.Play;
using Vexo.UI;
using Zentro;
using ZMatchThree.Core;
using Rules = Gemtide.Server.Rules;

namespace Gemtide.Testing;

/// <summary>Plays random legal moves with the pointer, and after each one compares the game with the server.</summary>
public sealed class Robot
{
    readonly PlayedGame _game;
    readonly Random _random;
    float _lastPopupAt;

    public Robot(PlayedGame game, int seed = 1)
    {
        _game = game;
        _random = new Random(seed);
        VexoEventSystem.DataEvents.ForcedResetEvent.AddListener(() => Resets++);
    }

    /// <summary>How often the game has replaced its whole board by itself, without a call of <see cref="Strew"/>.</summary>
    public int Resets { get; private set; }

    /// <summary>How often each feature, such as a match or a bomb, was part of the server's answers.</summary>
    public Dictionary<GameFeatures, int> Seen { get; } = [];

    public void Play(int moves)
    {
        for (var i = 0; i < moves; i++)
        {
            _game.UntilBoard();
            PlayAnyMove();
            AssertAgreement();
        }
    }

    /// <summary>
    /// Plays like an impatient player: taps popups away, moves while rewards are still flying, and waits when no moves are left. Compares
    /// the board after each move, and the counters on the screen at the end.
    /// </summary>
    public void Rush(int moves)
    {
        for (var i = 0; i < moves; i++)
        {
            _game.Until(() => TapPopupAway() && _game.IsBoardPlayable && DataLayer.Instance.Winnings!.moves > 0, 600);
            PlayAnyMove();
        }

        var calmAt = Time.Now + 4;
        _game.Until(() => TapPopupAway() && _game.IsBoardPlayable && Time.Now > calmAt);
        _game.Until(() => _game.Server.ReadPlayer() is var player
            && _game.Counters == (player.Coins.Total, player.Moves.Total, player.Shields.Total, player.Stars), 5);
    }

    /// <summary>Presses, drags and lets go anywhere on the board at any moment, without waiting for anything.</summary>
    public void Fidget(float seconds)
    {
        var cell = _game.PixelOf(int2.one) - _game.PixelOf(int2.zero);
        var finger = Vector2.Zero;
        for (var end = Time.Now + seconds; Time.Now < end;)
        {
            if (finger == Vector2.Zero || _random.Next(3) > 0)
                finger = _game.PixelOf(new int2(_random.Next(Boards.Columns), _random.Next(Boards.Rows)));
            _game.Press(finger);
            for (var moves = _random.Next(4); moves > 0; moves--)
            {
                _game.Move(finger + cell * new Vector2(_random.NextSingle() - 0.5f, _random.NextSingle() - 0.5f) * 1.2f);
                if (_random.Next(60) == 0)
                    MatchManager.Instance.OnBestMoveButtonClicked();
            }
            _game.Release();
        }
    }

    /// <summary>Scatters special chips and card packs over the player's board, more than ordinary play brings.</summary>
    public void Strew()
    {
        var rows = _game.Server.ReadPlayer().Board;
        for (var left = _random.Next(4, 30); left > 0; left--)
            rows[_random.Next(Boards.Rows)][_random.Next(Boards.Columns)] = Boards.IdOf(_random.GetItems<char>("**||--ooSMC", 1)[0]);
        rows[_random.Next(Boards.Rows)][_random.Next(Boards.Columns)] = Boards.IdOf('o');
        _game.SetBoard(rows);
        Resets--;
    }

    public void AssertAgreement()
    {
        _game.UntilBoard();
        var player = _game.Server.ReadPlayer();
        AssertBoard(player.Board);

        // Coins and moves that are still flying count only when they land.
        _game.Until(() => DataLayer.Instance.Winnings is var totals
            && (player.Coins.Total, player.Moves.Total, player.Shields.Total) == (totals!.vexoCoins, totals.moves, totals.shields), 3);
    }

    void AssertBoard(int[][] expected)
    {
        var shown = _game.ShownBoard();
        if (!expected.Zip(shown).All(row => row.First.SequenceEqual(row.Second)))
            Assert.Fail($"The server has\n{Boards.Picture(expected)}\nand the client\n{Boards.Picture(shown)}");

        var chips = _game.Field.fieldContext.GetAll<Chip>().Where(chip => !chip.destroyed).ToList();
        Assert.Equal(Boards.Rows * Boards.Columns, chips.Count);
        Assert.All(chips, chip => Assert.Equal(0, chip.localPosition.Length(), 0.001f));
    }

    void PlayAnyMove()
    {
        _game.UntilBoard();
        ChooseBet();
        var before = _game.Server.ReadPlayer().Board;
        var move = Choose(Rules.Board.FromRows(before));
        var (from, to) = (new int2(move.From.Column, move.From.Row), new int2(move.To.Column, move.To.Row));
        try
        {
            _game.PlayMove(from, to, _random.Next(4) == 0 ? Gesture.Taps : Gesture.Drag);
            foreach (var feature in DataLayer.Instance.BoardData!.steps.SelectMany(step => step.gameFeaturesData))
                Seen[feature.gameFeature] = Seen.GetValueOrDefault(feature.gameFeature) + 1;
            Assert.Empty(_game.Errors);
            AssertBoard(_game.Server.ReadPlayer().Board);
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"The move from {from} to {to} on\n{Boards.Picture(before)}\nwent wrong.", failure);
        }
    }

    void ChooseBet()
    {
        if (_random.Next(5) == 0)
            _game.Tap("bet");
        _game.Until(() =>
        {
            var isCovered = DataLayer.Instance.CurrentMovesBet <= DataLayer.Instance.Winnings!.moves;
            if (!isCovered)
                _game.Tap("bet");
            return isCovered;
        });
    }

    /// <summary>
    /// Taps an open popup now and then. Returns true 0.1 seconds after the last popup has ended, because another popup may follow.
    /// </summary>
    bool TapPopupAway()
    {
        if (PopupManager.IsAnyPopupInQueue())
            _lastPopupAt = Time.Now;
        if (PopupManager.Instance.CurrentPopup is { } popup && _random.Next(20) == 0)
            _game.Tap(popup is RaidView ? AnyButtonOf(popup) : new Vector2(4, 4));
        return Time.Now > _lastPopupAt + 0.1f;
    }

    // Any visible button, even if it can't be pressed at the moment.
    Vector2 AnyButtonOf(PopupBase popup) =>
        popup.GetAllInChildren<VexoButton>().Where(button => button.Object.ActiveInHierarchy).ToArray() is [_, ..] buttons
            ? _game.PixelOf(buttons[_random.Next(buttons.Length)].Object)
            : Screen.Size / 2;

    // Prefers to swap two special chips with each other, and rarely uses a single one. Without this preference, two would hardly ever meet.
    Rules.Move Choose(Rules.Board board)
    {
        var move = board.LegalMoves().MaxBy(move => _random.NextDouble() * Appeal(board[move.From], board[move.To], move.From == move.To));
        return _random.Next(2) == 0 ? move : new Rules.Move(move.To, move.From);

        static double Appeal(Rules.Chip a, Rules.Chip b, bool isActivation) =>
            a.IsSpecial && b.IsSpecial && !isActivation ? 4 : a.IsSpecial || b.IsSpecial ? 0.6 : 1;
    }
}
