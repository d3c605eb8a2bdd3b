using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Parks copies of templates once the board is up, one a frame, so that no blast has to wait for its bodies to be made.</summary>
public sealed class PoolStock : Component
{
    // The game's start comes first.
    const float Delay = 0.7f;

    public Dictionary<string, int> copies = [];

    /// <summary>The IDs of the contents that come up in play.</summary>
    public string[] contents = [];

    protected override void OnStart() => Jobs.After(Delay, () => StartRoutine(Stocking()), this);

    IEnumerator Stocking()
    {
        // The first copy of each kind of content costs many times what a later one does.
        foreach (var prototype in LevelContent.storage.items.Where(item => contents.Contains(item.ID)))
        {
            prototype.Clone();
            yield return null;
        }

        // Round by round: one of each kind is there before the second of any.
        for (var round = 1; round <= copies.Values.DefaultIfEmpty().Max(); round++)
            foreach (var (name, count) in copies)
            {
                if (round > count || AssetManager.GetPrefab<SpaceObject>(name) is not { } template)
                    continue;

                Reserve.Prepare(template, round);
                yield return null;
            }
    }
}
