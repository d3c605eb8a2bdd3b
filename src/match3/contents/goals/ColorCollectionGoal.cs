/*
 * Narrows the collection goal to contents of one colour. The level data gives the colour in the
 * level's own numbering, and OnAddToSpace turns it into a palette number that the filter, icon and
 * counter then use.
 */
namespace ZMatchThree.Core;

public sealed class ColorCollectionGoal : CollectionGoal, IColored
{
    public ItemColorInfo colorInfo { get; set; }

    public override bool IsUnique => false;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(ColoredVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        if (variable is ColoredVariable colored)
            colorInfo = colored.info;
    }

    public override void OnAddToSpace(Space space)
    {
        // Must run only once per goal, since converting a palette number again could give another
        // colour.
        colorInfo = ItemColorInfo.ByID(context.GetArgument<LevelColorSettings>()!.Convert(colorInfo.ID));
        base.OnAddToSpace(space);
    }

    public override Sprite? GetIcon()
    {
        var chipBody = context.GetArgument<LevelScriptBase>()?.chipBody;
        // A body named by the level script takes precedence over that of the default SimpleChip.
        if (string.IsNullOrEmpty(chipBody))
            chipBody = storage.GetDefault<SimpleChip>()?.bodyName;
        return AssetManager.GetPrefab(chipBody).GetInChildren<SetSpriteRepaint>()?.GetSprite(colorInfo.ID);
    }

    /// <summary>
    /// Tests equality, not IsMatchWith, so a Universal content doesn't count towards a Known
    /// colour.
    /// </summary>
    public override bool ContentFilter(SlotContent content) => content is IColored colored && colored.colorInfo == colorInfo;

    public override void OnCounterCreated(LevelGoalCounter counter)
    {
        counter.Object.Repaint(context.Get<ItemColorPalette>()!, colorInfo);
        SetSpriteRepaint.Repaint(counter.Object, colorInfo.ID);
    }
}
