using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>
/// Creates in advance what the first blasts will need, one object per frame, so that the game doesn't stutter during them.
/// </summary>
public sealed class PoolStock : Component
{
    // Seconds to wait, so that the start of the game isn't slowed down.
    const float Delay = 0.7f;

    public Dictionary<string, int> copies = [];

    /// <summary>The IDs of the contents that appear on the board.</summary>
    public string[] contents = [];

    /// <summary>Folders with templates that are loaded in advance, but not copied.</summary>
    public string[] folders = [];

    protected override void OnStart() => Jobs.After(Delay, () => StartRoutine(Stocking()), this);

    IEnumerator Stocking()
    {
        // The first copy of each kind of content takes many times longer than the later ones, so it is made here, in advance.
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

        // Makes one copy of each kind before the second copy of any.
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
