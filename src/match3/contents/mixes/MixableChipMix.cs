using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// A special that itself plays the combined blast when it is swapped with another special. If both can do so, the special with the lower
/// <see cref="MixPriority"/> does.
/// </summary>
public interface IMixableChip
{
    int MixPriority { get; set; }

    /// <summary>Notes what the mix needs to know about the second chip, and removes that chip.</summary>
    void PrepareMixWith(Chip secondChip);

    IEnumerator MixLogic();
}

public sealed class MixableChipMix : ChipMix
{
    Chip? center;

    public override void Prepare(Chip centerChip, Chip secondChip)
    {
        var firstLeads = centerChip is IMixableChip first
            && (secondChip is not IMixableChip other || first.MixPriority < other.MixPriority);
        var (leader, second) = firstLeads ? (centerChip, secondChip) : (secondChip, centerChip);
        if (leader is not IMixableChip mixable)
        {
            Log.Error("At least one of the chips must be mixable with the second one");
            return;
        }

        center = leader;
        leader.MarkAsDestroyed();
        second.MarkAsDestroyed();
        TakeScoreAndColor(leader, second);
        mixable.PrepareMixWith(second);
    }

    public override IEnumerator Logic()
    {
        if (center is not IMixableChip mixable)
            yield break;

        yield return mixable.MixLogic();
        if (center.IsAlive() && !center.destroying)
            center.HideAndKill();
    }
}
