using Vexo.App;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Feature.DigMiniGame;

/// <summary>The size of a figure. The two digits of the number are its rows and its columns.</summary>
public enum FigureType
{
    _1x1 = 11, _2x1 = 21, _1x2 = 12, _3x1 = 31, _1x3 = 13, _4x1 = 41, _1x4 = 14,
    _2x2 = 22, _3x2 = 32, _2x3 = 23, _3x3 = 33, _3x4 = 34, _4x3 = 43,
}

public sealed class DigMiniGameLoginData
{
    public DateTime endDate { get; set; }
    public DateTime spoonsEndDate { get; set; }
    public bool isUserCompletedAllDigStages { get; set; }
    public long numberOfSpoons { get; set; }
    public DigClientData? clientData { get; set; }
}

public sealed class DigClientData
{
    public string? sideButtonUrl { get; set; }
}

/// <summary>The current stage. The server calls the pick-axes "spoons".</summary>
public class DigMiniGameData : ConvertableObject
{
    public int stageIndex { get; set; }
    public int totalStages { get; set; }
    public List<AvailablePrizeByStage> availablePrizesByStages { get; set; } = [];
    public DateTime? endDate { get; set; }
    public DateTime? spoonsEndDate { get; set; }
    public int numberOfSpoons { get; set; }

    /// <summary>The tiles, row by row from the top.</summary>
    public List<List<BoardFigureObject>> board { get; set; } = [];
    public List<FigureData> figuresOnStage { get; set; } = [];
    public bool isStageCompleted { get; set; }
    public bool isCompletedAllStages { get; set; }
    public bool isFigureCompletedNow { get; set; }

    /// <summary>
    /// Whether this data is older than the other. Answers can arrive in the wrong order; the older one shows less progress.
    /// </summary>
    public bool IsOlderThan(DigMiniGameData other) => Progress().CompareTo(other.Progress()) < 0;

    (bool, int, int) Progress() => (isCompletedAllStages, stageIndex, board.Sum(row => row.Count(cell => cell.isRevealed)));
}

public sealed class OpenTileResponse : DigMiniGameData
{
    public int numberOfCellsRevealed { get; set; }
    public CompletedFigure? completedFigure { get; set; }
    public int colIndex { get; set; }
    public int rowIndex { get; set; }
}

/// <summary>The next stage, and the prizes of the stage that was finished.</summary>
public sealed class DigMiniGameCompleteResponse : DigMiniGameData
{
    public List<Message> readMessagesResult { get; set; } = [];
    public CardDeckType chestRarity { get; set; }
}

public sealed class OpenTileRequest : ConvertableObject
{
    public int rowIndex { get; set; }
    public int colIndex { get; set; }
}

public sealed class AvailablePrizeByStage
{
    public List<Message> availablePrizeData { get; set; } = [];
    public bool isCurrentStage { get; set; }
    public bool isStagePrizeCollected { get; set; }
    public CardDeckType chestRarity { get; set; }
    public bool isLastChest { get; set; }
}

public sealed class BoardFigureObject
{
    public int type { get; set; }
    public bool isRevealed { get; set; }
}

/// <summary>A figure behind the tiles. Its row and column are those of its upper left tile.</summary>
public sealed class FigureData
{
    public FigureType type { get; set; }
    public int rowIndex { get; set; }
    public int colIndex { get; set; }
    public bool isCompleted { get; set; }
}

public sealed class CompletedFigure
{
    public FigureType figureType { get; set; }
    public int rowIndex { get; set; }
    public int colIndex { get; set; }
}
