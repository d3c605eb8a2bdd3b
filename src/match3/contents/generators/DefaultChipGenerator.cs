/*
 * Supplies one cached info of the default SimpleChip, and suits new slots in the row with the
 * highest Y (8 at height 9).
 */
namespace ZMatchThree.Core;

[SerializeShort]
[SlotTag(ConsoleColor.White, ConsoleColor.Black)]
public sealed class DefaultChipGenerator : ChipGenerator, IDefaultSlotContent
{
    ContentInfo? defaultChipInfo;

    public override ContentInfo GetNextChipInfo() => defaultChipInfo ??= new ContentInfo(storage.GetDefault<SimpleChip>()!);

    public bool IsSuitableForNewSlot(Level level, SlotInfo slotInfo) => slotInfo.coordinate.Y + 1 == level.height;
}
