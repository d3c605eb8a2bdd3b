using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Makes ahead what a blast would have to wait for, one thing a frame, once the board is up.</summary>
public sealed class PoolStock : Component
{
    // The game's start comes first.
    const float Delay = 0.7f;

    public Dictionary<string, int> copies = [];

    /// <summary>The IDs of the contents that come up in play.</summary>
    public string[] contents = [];

    /// <summary>Where the templates lie that are copied anew each time.</summary>
    public string[] folders = [];

    protected override void OnStart() => Jobs.After(Delay, () => StartRoutine(Stocking()), this);

    IEnumerator Stocking()
    {
        // The first copy of each kind of content costs many times what a later one does.
        foreach (var prototype in LevelContent.storage.items.Where(item => contents.Contains(item.ID)))
        {
            prototype.Clone();
            yield return null;
        }

        foreach (var name in folders.SelectMany(folder => Resources.Names<SceneObject>(folder)))
        {
            Resources.Load<SceneObject>(name);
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
