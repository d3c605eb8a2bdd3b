using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Vexo.App;
using Vexo.Services.Tutorial;

namespace Vexo.Play;

/// <summary>
/// The records that the game and the server exchange about the board. A member whose name ends in "UI" counts rows from the bottom, the
/// member of the same name without "UI" from the top. A cell of two numbers is [row, column].
/// </summary>
public static partial class MatchData
{
    [JsonConverter(typeof(StringEnumConverter))]
    public enum MoveType { Board, BoardBestMove, Match, Auto }

    public sealed class BoardData : ConvertableObject
    {
        public int shieldsConvertedToMoves { get; set; }
        public int[]? moveOptions { get; set; }
        public List<Step> steps { get; set; } = [];
        public int totalWin { get; set; }
        public MatchManager.ServerError code { get; set; }
        public List<List<int>> boardUI { get; set; } = [];
        public List<List<int>> board { get; set; } = [];
        public List<Position>? enabledSlotsByStage { get; set; }
        public TutorialClientData? clientDataByStage { get; set; }
        public List<TutorialData>? tutorial { get; set; }
        public bool isBoardReshuffle { get; set; }

        /// <summary>For each column, the chips that will fall into it. The first one in the list falls first.</summary>
        public List<List<int>> generatedSymbolsByColumn { get; set; } = [];
        public BestMove? bestMove { get; set; }
        public bool isBoardRestartNoMoves { get; set; }
        public Winnings? winnings { get; set; }
        public WinningsDelta? winningsDelta { get; set; }
        public TableTopWins? tableTopWins { get; set; }
        public int amountOfMoves { get; set; }
        public int minutesPerMovesCollect { get; set; }
        public int amountOfMovesPerMovesCollect { get; set; }
        public int numberOfAvailableBuildingToBuild { get; set; }
        public DateTime? dateToCollectNextTime { get; set; }
        public FeedbackType preComboFeedbackId { get; set; }
        public FeedbackType postComboFeedbackId { get; set; }
        public bool isOutOfMoves { get; set; }
    }

    public sealed class MatchBoardInitData : ConvertableObject
    {
        public BestMove? bestMove { get; set; }
        public List<List<int>> board { get; set; } = [];
        public List<List<int>> boardUI { get; set; } = [];
    }

    public sealed class SetBoardData : ConvertableObject
    {
        public List<List<int>>? board;
        public List<List<int>>? cache;
    }

    public sealed class MoveData : ConvertableObject
    {
        /// <summary>How many moves this swap costs, which is the player's bet.</summary>
        public int amountOfMoves;
        public Cell fromCell = new();
        public Cell toCell = new();
        public MoveType moveType;
        public TutorialDataToServer[] updateTutorial = TutorialService.GetUpdateTutorialData();
    }

    public sealed class Cell
    {
        public int colIndex;
        public int rowIndex;
    }

    /// <summary>
    /// The server has these two names the wrong way round: <see cref="row"/> is the slot's x and <see cref="col"/> its y.
    /// </summary>
    public sealed class Position(int2 coordinate)
    {
        public int col { get; set; } = coordinate.Y;
        public int row { get; set; } = coordinate.X;
    }

    public sealed class BestMove
    {
        public int[] from { get; set; } = [];
        public int[] fromUI { get; set; } = [];
        public List<GameFeaturesData> gameFeatures { get; set; } = [];
        public int[] to { get; set; } = [];
        public int[] toUI { get; set; } = [];
        public long totalValue { get; set; }
    }

    /// <summary>The boards and the matches of one step of a cascade.</summary>
    public sealed class Step
    {
        public List<List<int>>? firstStepUI { get; set; }
        public List<List<int>>? slideDownUI { get; set; }
        public List<List<int>>? newStepUI { get; set; }
        public List<GameFeaturesData> gameFeaturesData { get; set; } = [];
    }
}

public enum FeedbackType { None, Sweet, Amazing, Diduzuzudavu, Gemtide }

public partial class MatchManager
{
    public enum ServerError { NOT_ENOUGH_MOVES = 1, STEAL_ACTIVE, ATTACK_ACTIVE, BOARD_IS_NULL, INVALID_MOVE }
}
