using Vexo.Play;
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Testing;

public enum Gesture { Drag, Taps }

public sealed partial class PlayedGame
{
    Field? _knownField;

    public Field Field => MatchManager.Instance.GetField() ?? throw new InvalidOperationException("No board is built yet.");

    public MatchThreeGameplay Gameplay => (MatchThreeGameplay)Field.gameplay;

    /// <summary>True while the board is at rest and the player can make a move.</summary>
    public bool IsBoardPlayable =>
        MatchManager.Instance.GetField()?.gameplay is MatchThreeGameplay { IsReadyForMove: true, allowInteraction: true };

    public void UntilBoard(float seconds = 90)
    {
        Until(() => IsBoardPlayable, seconds);
        if (_knownField == Field)
            return;

        // A new board ignores touches for 0.2 seconds.
        _knownField = Field;
        Pass(0.25f);
        UntilBoard(seconds);
    }

    /// <summary>Lets this board and all later ones run without waits, animations and effects.</summary>
    public void FastForward()
    {
        MatchManager.Instance.GetField()?.SetSimulation(new FastForwardSimulation());
        BuildLevelNode.OnCreatedFieldEvent += field => field.SetSimulation(new FastForwardSimulation());
    }

    /// <summary>Gives the player this board, drawn as for <see cref="Boards.Draw"/>, and waits until it can be played.</summary>
    public void SetBoard(params string[] picture) => SetBoard(Boards.Draw(picture));

    public void SetBoard(int[][] rows)
    {
        UntilBoard();
        Server.ChangePlayer(player => player.Board = rows);
        MatchManager.Instance.BoardReset();
        UntilBoard();
        if (Boards.Picture(ShownBoard()) != Boards.Picture(rows))
            throw new InvalidOperationException($"The server did not take this board:\n{Boards.Picture(rows)}");
    }

    /// <summary>The symbol ids of the chips in the cells, laid out like the server's board: [y][x], the bottom row first.</summary>
    public int[][] ShownBoard() =>
    [
        .. Field.slots.all.Values.OrderBy(slot => slot.coordinate.X).GroupBy(slot => slot.coordinate.Y).OrderBy(row => row.Key)
            .Select(row => row.Select(slot => Boards.IdOf(slot.GetContent<Chip>())).ToArray()),
    ];

    /// <summary>The pixel at the centre of a cell. Cells are counted from 0, x from the left and y from the bottom.</summary>
    public Vector2 PixelOf(int2 cell) => Camera.Main!.WorldToScreen(Field.root.ToWorld(Slot.CenterOf(cell).XYZ));

    /// <summary>Swaps two cells with the pointer, and doesn't wait for what follows. The same cell twice stands for a double tap.</summary>
    public void Swap(int2 from, int2 to, Gesture gesture = Gesture.Drag)
    {
        if (gesture == Gesture.Drag && from != to)
        {
            Drag(PixelOf(from), PixelOf(to), frames: 3);
            return;
        }

        Tap(PixelOf(from));
        Tap(PixelOf(to));
    }

    /// <summary>Plays a move and waits until the cascade is over. A popup that the move has earned may still open after that.</summary>
    public void PlayMove(int2 from, int2 to, Gesture gesture = Gesture.Drag)
    {
        UntilBoard();
        var gameplay = Gameplay;
        var turns = gameplay.Turns;
        Swap(from, to, gesture);
        Until(() => gameplay.Turns > turns, 5, $"the move from {from} to {to} counts");
        Until(() => Gameplay is { IsReadyForMove: true }, 90);
    }

    public void PlayBestMove()
    {
        UntilBoard();
        var cells = MatchManager.FindMovesByServer();
        PlayMove(cells[0].coordinate, cells[^1].coordinate);
    }
}
