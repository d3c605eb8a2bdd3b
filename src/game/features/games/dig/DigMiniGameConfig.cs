namespace Feature.DigMiniGame;

/// <summary>The pictures of the figures that can be dug up. A picture has 120 by 120 pixels for each tile that its figure covers.</summary>
public sealed class DigMiniGameConfig : DataAsset
{
    List<FigureConfig> _figuresConfig = [];

    public FigureConfig? GetConfig(FigureType type) => _figuresConfig.Find(config => config.typeId == type);
}

public sealed class FigureConfig
{
    [ListKey(IsComplete = true)]
    public FigureType typeId { get; set; }
    public Sprite figureSprite { get; set; } = null!;
    public Sprite figurePocketImage { get; set; } = null!;
}
