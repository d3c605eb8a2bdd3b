using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Marks a family of cell contents and gives its layer: the lowest number lies on top.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BaseContentOrderAttribute(int order) : Attribute
{
    public readonly int order = order;
}

[Flags]
public enum EmitType { Unknown = 0, Matching = 1, Generated = 2, Script = 4 }

public interface IDestroyable
{
    int scoreReward { get; set; }
    bool destroying { get; }
    string? destroyingEffect { get; set; }

    IEnumerator Destroying();
    void MarkAsDestroyed();
}

/// <summary>Takes several hits.</summary>
public interface ILayered
{
    int layersCount { get; set; }
    int layer { get; set; }
    int layerScoreReward { get; set; }
    string? layerDownEffect { get; set; }

    void OnChangeLayer(int layer);
}

/// <summary>Is also hit by a match beside it.</summary>
public interface INearHitDestroyable;

/// <summary>Is moved by a shuffle.</summary>
public interface IShuffled;

/// <summary>A block that leaves the chip in its cell alive.</summary>
public interface IChipContainerBlock;

public interface ILineBreaker
{
    bool BreakTheLine();
}

public interface IDefaultSlotContent
{
    bool IsSuitableForNewSlot(Level level, SlotInfo slotInfo);
}

public interface IContentWithOverlay
{
    void SetOverlay(Sprite? sprite);
}

/// <summary>Needs more room on the screen than its cell has.</summary>
public interface ISlotRectModifier
{
    Rect ModifySlotRect(Rect rect);
}

public interface IBigSlotContent
{
    BigShape GetBigShape();
}

public abstract class BigShape
{
    /// <summary>The covered cells, as offsets from the centre cell.</summary>
    public abstract IEnumerable<int2> GetCoords();
}
