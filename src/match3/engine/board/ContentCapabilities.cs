using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// Marks the base class of a family of cell contents, such as chips. In a cell, the family with the lowest order lies on top.
/// </summary>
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

/// <summary>A content that loses one layer with each hit, and is destroyed with its last layer.</summary>
public interface ILayered
{
    int layersCount { get; set; }
    int layer { get; set; }
    int layerScoreReward { get; set; }
    string? layerDownEffect { get; set; }

    void OnChangeLayer(int layer);
}

/// <summary>A content that is also hit by a match in a neighbouring cell.</summary>
public interface INearHitDestroyable;

/// <summary>A chip that may move to another cell when the board is shuffled.</summary>
public interface IShuffled;

/// <summary>A block that may share its cell with a chip. Other blocks remove the chip.</summary>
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

/// <summary>A content that needs more room on the screen than its cell has.</summary>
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
    /// <summary>The cells that the content covers, as offsets from its centre cell.</summary>
    public abstract IEnumerable<int2> GetCoords();
}
