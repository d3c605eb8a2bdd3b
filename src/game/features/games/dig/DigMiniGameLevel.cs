/*
 * Builds the wall for one stage and keeps it in step with the data model. InitLevel creates the
 * tiles, then the figures, which are placed by the tiles' positions, and then scales the shelf. A
 * tap goes to the service, and UpdateBoard later compares the model with the screen, breaking
 * revealed tiles and moving completed figures. When the stage is complete, FinishStage breaks the
 * remaining tiles and reports to the service, and CollectPrizes opens the chest.
 */
using Feature.Games;
using Vexo.App;
using Vexo.UI;

namespace Feature.DigMiniGame;

/// <summary>
/// One stage of the dig game: a wall of tiles with figures behind it, and the shelf to which the figures fly when they are found.
/// </summary>
public sealed class DigMiniGameLevel : Component
{
    const float WallSize = 920;
    const float LargestPocketScale = 1.8f;
    const float FinishDelay = 1;
    const float SecondsPerTile = 0.1f;
    const float ChestDelay = 0.7f;
    const float EffectSeconds = 1.5f;
    static readonly Vector2 WallBorder = new(130, 140);

    readonly List<FigureOnBoardData> _figuresBoardObjects = [];
    Animator _levelAnimator = null!;
    DigMiniGameTile _miniGameTile = null!;
    UiRect _wall = null!;
    GridLayout _grid = null!;
    Transform _figuresTransform = null!;
    RowLayout _figurePocketParent = null!;
    Transform _effectsParent = null!;
    Image _figurePrefab = null!;
    ItemPocketPrefab _pocketPrefab = null!;
    SceneObject _strikePrefab = null!;
    SceneObject _shardsPrefab = null!;
    SceneObject _sparklePrefab = null!;
    DigMiniGameTile[,] _tiles = new DigMiniGameTile[0, 0];
    /// <summary>
    /// The stage that this wall was built for. UpdateBoard compares it with the model, which may
    /// already hold the next stage.
    /// </summary>
    int _stageIndex;
    /// <summary>
    /// Once set, taps and board updates are ignored, so the finishing sequence can't start twice.
    /// </summary>
    bool _isFinished;

    static DigMiniGameDataModel DataModel => DigMiniGameService.Instance.GetDataModel();

    /// <summary>
    /// Needs a fetched stage, because GetDigMiniGameData throws without one.
    /// </summary>
    public void InitLevel(DigMiniGameConfig figuresConfig)
    {
        var data = DataModel.GetDigMiniGameData();
        _stageIndex = data.stageIndex;
        CreateTiles(DataModel.GetColumnLength(), DataModel.GetRowLength());
        foreach (var figure in data.figuresOnStage)
        {
            if (figuresConfig.GetConfig(figure.type) is { } config)
                CreateFigure(config, figure);
            else
                VexoLog.LogError($"DigMiniGameLevel: Figure of type -> {figure.type} is not configured in the client!");
        }
        FillShelf();
        UpdateBoard();
    }

    public void UpdateBoard()
    {
        var data = DataModel.GetDigMiniGameData();
        // The data of another stage would be applied to the wrong tiles and figures.
        if (_isFinished || data.stageIndex != _stageIndex)
            return;

        for (var row = 0; row < _tiles.GetLength(0); row++)
        {
            for (var column = 0; column < _tiles.GetLength(1); column++)
                UpdateTile(row, column);
        }

        foreach (var figure in data.figuresOnStage.Where(figure => figure.isCompleted))
            MoveFigure(figure.rowIndex, figure.colIndex);
        // Comes last, because FinishStage collects the tiles that are still unrevealed after the
        // updates above.
        if (data.isStageCompleted)
            FinishStage();
    }

    /// <summary>Lets the wall fall, and opens the stage's chest over the popup <paramref name="page"/>.</summary>
    public void CollectPrizes(ChestObject.ChestData chestData, TreasureChest chest, Component page, Action collectCallback)
    {
        _isFinished = true;
        _levelAnimator.SetTrigger("Complete");
        DigSoundManager.PlaySound(SoundType.LevelCompletion);
        DigSoundManager.PlaySound(SoundType.WallBreak);
        Jobs.After(ChestDelay, () => chest.OpenOver(page, chestData, collectCallback), Object);
    }

    void CreateTiles(int rows, int columns)
    {
        (_tiles, _grid.Columns) = (new DigMiniGameTile[rows, columns], columns);
        _wall.Size = new Vector2(columns, rows) * _grid.CellSize + WallBorder;
        // Scales the longer side to WallSize. With cells of 120 by 120, 6 columns and 5 rows
        // measure 850 by 740 with the border, so the scale is 920 / 850, about 1.08.
        _wall.LocalScale = new Vector3(WallSize / Math.Max(_wall.Size.X, _wall.Size.Y));
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                _tiles[row, column] = _miniGameTile.Instantiate(_grid.Transform);
                _tiles[row, column].Init(row, column, DataModel.IsTileRevealed(row, column), OnClickTile);
            }
        }
        // The layout is applied at once, because CreateFigure reads the tiles' positions right
        // afterwards.
        Layout.Now(_grid.Rect);
    }

    void CreateFigure(FigureConfig config, FigureData data)
    {
        var (pocket, picture) = (_pocketPrefab.Instantiate(_figurePocketParent.Transform), _figurePrefab.Instantiate(_figuresTransform));
        pocket.InitPocketImage(config.figurePocketImage);
        picture.Sprite = config.figureSprite;
        picture.SetNativeSize();
        // The type's number holds the figure's size, with the rows in the tens and the columns in
        // the ones. Type 23 covers 2 rows and 3 columns, so from row 1, column 2 it reaches row 2,
        // column 4, and its picture is centred between those two tiles.
        var (rows, columns) = Math.DivRem((int)data.type, 10);
        var (first, last) = (_tiles[data.rowIndex, data.colIndex], _tiles[data.rowIndex + rows - 1, data.colIndex + columns - 1]);
        picture.Transform.Position = (first.Transform.Position + last.Transform.Position) / 2;
        // A figure that was completed before the level opened goes straight into its pocket,
        // without the flight, sound and sparkle of MoveFigure.
        if (data.isCompleted)
            pocket.Put(picture.Transform);
        _figuresBoardObjects.Add(new FigureOnBoardData(pocket, picture.Transform, (data.rowIndex, data.colIndex)));
    }

    // Scales the row of figures to fit into the shelf.
    void FillShelf()
    {
        var (shelf, pockets) = (_figurePocketParent.Rect, _figuresBoardObjects.ConvertAll(figure => figure.pocketObject.Rect.Size));
        // Max would throw on an empty list.
        if (pockets.Count == 0)
            return;

        var width = pockets.Sum(pocket => pocket.X) + _figurePocketParent.Spacing * (pockets.Count - 1);
        var height = pockets.Max(pocket => pocket.Y);
        // The tightest limit wins. On a shelf of 600 by 150, three pockets of 120 by 120 with a
        // spacing of 20 are 400 wide, so the width allows 1.5, the height 1.25, and the scale is
        // 1.25.
        shelf.LocalScale = new Vector3(Math.Min(LargestPocketScale, Math.Min(shelf.Size.X / width, shelf.Size.Y / height)));
    }

    void OnClickTile(int row, int column)
    {
        if (_isFinished || DataModel.IsBeingDug(row, column))
            return;

        DigMiniGameService.Instance.TryOpenTile(row, column);
        // The service may not start a dig, so the strike is shown only if the model has noted one
        // for this tile.
        if (DataModel.IsBeingDug(row, column))
            PlayEffect(_strikePrefab, _tiles[row, column].Transform);
    }

    void UpdateTile(int row, int column)
    {
        var tile = _tiles[row, column];
        // Set before the early return, so that the mark also disappears from a tile whose dig
        // ended without revealing it.
        tile.SetBeingDug(DataModel.IsBeingDug(row, column));
        if (tile.IsRevealed() || !DataModel.IsTileRevealed(row, column))
            return;

        tile.DestroyTile();
        PlayEffect(_shardsPrefab, tile.Transform);
    }

    void MoveFigure(int row, int column)
    {
        // UpdateBoard passes every completed figure again each time, so one whose pocket is taken
        // is skipped. A figure without a configuration has no entry here and is skipped too.
        if (_figuresBoardObjects.Find(figure => figure.boardPosition == (row, column)) is not { pocketObject.IsTaken: false } found)
            return;

        DigSoundManager.PlaySound(SoundType.ItemCollect);
        PlayEffect(_sparklePrefab, found.boardObject);
        found.pocketObject.Fetch(found.boardObject);
    }

    void FinishStage()
    {
        _isFinished = true;
        var sequence = new Sequence(this).Pause(FinishDelay);
        // Tiles break one after another. With 4 tiles left, the service is told after about 1 + 4
        // * 0.1 + 1 = 2.4 seconds.
        foreach (var tile in _tiles.Cast<DigMiniGameTile>().Where(tile => !tile.IsRevealed()))
        {
            tile.Interactable = false;
            sequence.Then(() => BreakTile(tile)).Pause(SecondsPerTile);
        }
        sequence.Pause(FinishDelay).Then(DigMiniGameService.Instance.CompleteStage);
    }

    void BreakTile(DigMiniGameTile tile)
    {
        tile.AutoDestroyTile();
        PlayEffect(_shardsPrefab, tile.Transform);
        DigSoundManager.PlaySound(SoundType.TileBrake);
    }

    // The effect isn't a child of the tile, because the neighbouring tiles would cover it.
    void PlayEffect(SceneObject prefab, Transform at)
    {
        var effect = prefab.Instantiate(_effectsParent);
        effect.Transform.Position = at.Position;
        Jobs.After(EffectSeconds, effect.Destroy, effect);
    }

    /// <summary>
    /// The position is the figure's first tile, with its lowest row and column, and serves as the
    /// key by which MoveFigure finds the entry.
    /// </summary>
    sealed record FigureOnBoardData(ItemPocketPrefab pocketObject, Transform boardObject, (int Row, int Column) boardPosition);
}
