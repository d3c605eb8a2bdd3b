/*
 * Earning and spending both end in Change, which keeps each count from 0 to int.MaxValue and marks
 * the data as changed.
 */
namespace Zentro.Store;

/// <summary>How many of each countable item the player has.</summary>
public sealed class Inventory : GameData.Module
{
    readonly Dictionary<string, int> counts = [];

    public int GetItemCount(string itemID) => counts.GetValueOrDefault(itemID);

    public void EarnItems(string itemID, int count) => Change(itemID, Math.Max(count, 0));

    public void SpendItems(string itemID, int count) => Change(itemID, -Math.Max(count, 0));

    public override void Serialize(Writer writer) => writer.Write("counts", counts);

    public override void Deserialize(Reader reader) => counts.Reuse(reader.ReadDictionary<int>("counts"));

    void Change(string itemID, long by)
    {
        if (by == 0)
            return;

        // The sum is a long, so it can't wrap: 2147483647 + 5 stays 2147483647, and spending 5 of
        // 3 leaves 0.
        counts[itemID] = (int)Math.Clamp(GetItemCount(itemID) + by, 0, int.MaxValue);
        SetDirty();
    }
}
