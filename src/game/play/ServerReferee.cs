using Feature.FrenzoFeatures;
using Feature.FTUE;
using Feature.Location;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services.Tutorial;
using ZMatchThree.Core;
using static ZMatchThree.Core.MatchThreeGameplay;
using Level = ZMatchThree.Core.Level;

namespace Vexo.Play;

/// <summary>Lets a field show the server's board: every chip, match and coin comes from the server's last answer.</summary>
public sealed class ServerReferee : Referee
{
    public override bool IsBoardMissing => Data.BoardData is null;

    // Reading an answer takes time. So that no frame is too long, the board reacts to the answer only in the next frame.
    public override bool IsAnswerMissing => Data.StepsData is null || Data.BoardFrame == Time.Frame;

    public override bool IsBoardCovered => LocationController.Instance?.IsLocationLoaded() == true;

    public override bool IsNextFieldDue => true;

    // A double tap is not allowed in the tutorial, whose first steps teach only swaps.
    public override bool IsDoubleTapAllowed => !TutorialService.IsFtueRunning;

    public override float ClosedCellAlpha => FTUEService.GetDisabledSymbolsAlpha();

    static DataLayer Data => DataLayer.Instance;

    static MatchManager Manager => MatchManager.Instance;

    /// <summary>Returns a copy of the level with the size of the server's board. New chips fall in through the top row only.</summary>
    public override Level LayOut(Level stored)
    {
        if (Data.BoardData!.boardUI is not [[_, ..] firstRow, ..] rows)
            throw new InvalidDataException("The server's board has no cells");

        // Clone() leaves out the cells that lie outside of the size.
        var copy = new Level
        {
            size = new int2(firstRow.Count, rows.Count),
            gamePlay = stored.gamePlay,
            physic = stored.physic,
            randomSeed = stored.randomSeed,
            layers = stored.layers,
            slots = stored.slots,
            extensions = stored.extensions,
        }.Clone();
        foreach (var slot in copy.slots)
        {
            slot.RemoveContent(info => info.Reference is ChipGenerator);
            if (slot.coordinate.Y == rows.Count - 1)
                slot.AddContent(new DefaultChipGenerator());
        }

        return copy;
    }

    public override void Adopt(Field field) => BuildLevelNode.Announce(field);

    public override void Adopt(LevelGameplay gameplay) => Field.Announce(gameplay);

    public override void Deal(Level level)
    {
        foreach (var slot in level.slots)
            slot.AddContent(Field.CreateSlotContentByType(Manager.GetSymbolDataByPosition(slot.coordinate).Type));
    }

    public override void Dress(SlotContent content, SlotContent prototype)
    {
        content.SetSymbolType(prototype.SymbolType);
        if (content is SimpleChip)
            content.colorInfo = MatchManager.GetSymbolColoredVariable(prototype.SymbolType);
    }

    public override void Identify(SlotContent content, Slot? slot)
    {
        if (content is CardPack { contentData: null } && slot is not null)
            content.SetContentData(Manager.GetSymbolDataByPosition(slot.coordinate));

        content.symbolType = content switch
        {
            SimpleChip when slot is not null => Manager.GetSymbolDataByPosition(slot.coordinate).Type,
            not SimpleChip and { symbolType: SymbolsType.NONE } => Field.SymbolOf(content.ID),
            _ => content.symbolType,
        };
        if (content is not DefaultChipGenerator && content.symbolType == SymbolsType.NONE)
            VexoLog.LogError($"{nameof(Field)}: Couldn't set symbol type for slotContent!");
    }

    public override ContentInfo? NextChip(ChipGenerator generator) => Manager.GetNextSymbol(generator.GetParent()!);

    public override bool CanMove(LevelGameplay gameplay) => Manager.CheckIfPossibleToMove();

    public override bool RequestMove(LevelGameplay gameplay) => Manager.CheckIfPossibleToMoveAndShowOutOfMovesPopup();

    public override bool Allows(Slot first, Slot second) =>
        !TutorialService.IsFtueRunning || FTUEService.Instance.IsValidMove(first, second);

    /// <summary>Returns at most one move: the server's best.</summary>
    public override IEnumerable<Move> FindMoves(MatchThreeGameplay gameplay)
    {
        var cells = MatchManager.FindMovesByServer();
        if (cells.Length > 0 && cells[0].GetCurrentContent() is Chip first && cells[^1].GetCurrentContent() is Chip last)
            yield return new Move(cells[0].coordinate, cells[^1].coordinate, new Solution([first, last], gameplay.context), int.MaxValue);
    }

    public override List<Solution> TakeSolutions(MatchThreeGameplay gameplay) =>
    [
        .. (Manager.GetAllSolutionsInCurrentStep() ?? [])
            .Select(match => gameplay.MatchAnalyze(match.centerSlot, match.sides, match.coinsAmount, match.matchReward))
            .OfType<Solution>(),
    ];

    public override GameFeaturesData? Claim(GameFeatures feature) => Manager.GetGameFeatureData(feature);

    public override long CoinsOf(GameFeatures feature) => Manager.GetGameFeatureDataValue(feature);

    public override GameFeatures MixTypeOf(Chip first, Chip second) => MatchManager.GetMixType(first.SymbolType, second.SymbolType);

    public override (string Effect, string Text) Present(long coins) => (
        FrenzoService.Instance.IsFrenzoActive(FrenzoType.CoinsFrenzo) ? "CoinFrenzoScoreEffect" : "CoinScoreEffect",
        coins.ToShortAmount());

    public override Sprite? PictureOf(SymbolsType pack) => IconsManager.GetCardPackSprite(pack);

    /// <summary>
    /// Returns the order to which the server has shuffled the board. Returns nothing if it hasn't shuffled, or if these chips can't be put
    /// into that order.
    /// </summary>
    public override IEnumerable<Chip[]> Reorder(Chip[] chips, Slot[] cells)
    {
        if (Data.BoardData is not { isBoardReshuffle: true } board)
            return [];

        List<Chip> order = [];
        foreach (var cell in cells)
        {
            var symbol = board.boardUI.ElementAtOrDefault(cell.coordinate.Y)?.ElementAtOrDefault(cell.coordinate.X);
            if (Array.Find(chips, chip => !chip.isShufled && chip.colorInfo.ID + 1 == symbol) is not { } next)
                return [];

            next.isShufled = true;
            order.Add(next);
        }

        return [[.. order]];
    }

    public override void OnAbandoned() => Manager.BoardReset();

    // Only the server decides how to shuffle. Until it has sent a shuffled board, this call changes nothing.
    public override void OnNoMoves(LevelGameplay gameplay) => gameplay.Shuffle(false);
}
