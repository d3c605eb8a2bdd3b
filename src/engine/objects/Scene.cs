/*
 * Holds the roots of the scene's trees and the queue of objects that wait for their destruction.
 * Searches go through the roots in list order and down each tree, and DestroyDoomed empties the
 * queue.
 */
namespace Gemtide.Engine;

public static class Scene
{
    static readonly Queue<EngineObject> Doomed = [];

    /// <summary>A new array with the objects that have no parent, including inactive ones.</summary>
    public static SceneObject[] Roots => [.. RootList.Select(root => root.Object)];

    internal static List<Transform> RootList { get; } = [];

    public static T? Find<T>() where T : class
    {
        foreach (var root in RootList)
            if (root.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    public static List<T> FindAll<T>() where T : class
    {
        var found = new List<T>();
        foreach (var root in RootList)
            Search.Collect(root, found);
        return found;
    }

    internal static void DestroyLater(EngineObject doomed) => Doomed.Enqueue(doomed);

    internal static void DestroyDoomed()
    {
        // If destroying one object queues another, the same loop destroys that too.
        while (Doomed.TryDequeue(out var doomed))
            doomed.DestroyNow();
    }

    internal static void TellAll(Callback callback, bool flag = false)
    {
        // FindAll returns a new list, so a callback can change the tree during the loop.
        foreach (var component in FindAll<Component>())
            component.Tell(callback, flag);
    }

    internal static void Clear()
    {
        // Loops over a copy, because Destroy takes the root out of RootList.
        foreach (var root in Roots)
            root.Destroy();
        DestroyDoomed();
        RootList.Clear();
    }
}
