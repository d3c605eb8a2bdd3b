using Vexo.Play;
using Zentro;
using ZMatchThree.Core;
using Rules = Gemtide.Server.Rules;

namespace Gemtide.Testing;

/// <summary>Plays random legal moves with the pointer, and after each one holds the client against the server.</summary>
public sealed class Robot
{
    readonly PlayedGame _game;
    readonly Random _random;

    public Robot(PlayedGame game, int seed = 1)
    {
        _game = game;
        _random = new Random(seed);
        VexoEventSystem.DataEvents.ForcedResetEvent.AddListener(() => Resets++);
    }

    /// <summary>How often the client has thrown its board away without being told to.</summary>
    public int Resets { get; private set; }

    /// <summary>How often each feature has come up in the server's answers.</summary>
    public Dictionary<MatchData.GameFeatures, int> Seen { get; } = [];

    public void Play(int moves)
    {
        for (var i = 0; i < moves; i++)
        {
            _game.UntilBoard();
            var player = _game.Server.ReadPlayer();
            var bets = DataLayer.Instance.MoveOptions!;
            DataLayer.Instance.UpdateCurrentBetValue(bets[_random.Next(bets.Length)]);
            Play(Choose(Rules.Board.FromRows(player.Board)));
        }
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

    /// <summary>Deals a board that is thick with specials and packs, such as play seldom makes.</summary>
    public void Strew()
    {
        var rows = _game.Server.ReadPlayer().Board;
        for (var left = _random.Next(4, 30); left > 0; left--)
            rows[_random.Next(Boards.Rows)][_random.Next(Boards.Columns)] = Boards.IdOf(_random.GetItems<char>("**||--ooSM", 1)[0]);
        rows[_random.Next(Boards.Rows)][_random.Next(Boards.Columns)] = Boards.IdOf('o');
        _game.SetBoard(rows);
        Resets--;
    }

    public void Play(int2 from, int2 to)
    {
        _game.UntilBoard();
        var before = _game.ShownBoard();
        try
        {
            _game.PlayMove(from, to, _random.Next(4) == 0 ? Gesture.Taps : Gesture.Drag);
            foreach (var feature in DataLayer.Instance.BoardData!.steps.SelectMany(step => step.gameFeaturesData))
                Seen[feature.gameFeature] = Seen.GetValueOrDefault(feature.gameFeature) + 1;
            Assert.Empty(_game.Errors);
            AssertAgreement();
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"The move from {from} to {to} on\n{Boards.Picture(before)}\nwent wrong.", failure);
        }
    }

    public void AssertAgreement()
    {
        _game.UntilBoard();
        var player = _game.Server.ReadPlayer();
        var shown = _game.ShownBoard();
        Assert.True(player.Board.Zip(shown).All(row => row.First.SequenceEqual(row.Second)),
            $"The server has\n{Boards.Picture(player.Board)}\nand the client\n{Boards.Picture(shown)}");

        var chips = _game.Field.fieldContext.GetAll<Chip>().Where(chip => !chip.destroyed).ToList();
        Assert.Equal(Boards.Rows * Boards.Columns, chips.Count);
        Assert.All(chips, chip => Assert.Equal(0, chip.localPosition.Length(), 0.001f));

        var totals = DataLayer.Instance.Winnings!;
        Assert.Equal((player.Coins.Total, player.Moves.Total, player.Shields.Total), (totals.vexoCoins ?? -1, totals.moves ?? -1, totals.shields ?? -1));
    }

    void Play(Rules.Move move) => Play(new int2(move.From.Column, move.From.Row), new int2(move.To.Column, move.To.Row));

    // Specials are saved up and mixes jumped at, or two of them would hardly ever meet.
    Rules.Move Choose(Rules.Board board)
    {
        var move = board.LegalMoves().MaxBy(move => _random.NextDouble() * Appeal(board[move.From], board[move.To], move.From == move.To));
        return _random.Next(2) == 0 ? move : new Rules.Move(move.To, move.From);

        static double Appeal(Rules.Chip a, Rules.Chip b, bool isActivation) =>
            a.IsSpecial && b.IsSpecial && !isActivation ? 4 : a.IsSpecial || b.IsSpecial ? 0.6 : 1;
    }
}
