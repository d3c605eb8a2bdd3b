/*
 * Keeps views that are out of use inactive under one scene object, so that they can be handed out
 * again. Put parks a view in the shared list. The public Take overloads differ in the test they
 * pass to the private one, which removes the first fit from the list or returns null. The flag
 * isParked is set by Put and cleared by Take. Prepare notes how many parked copies of a template
 * are wanted, and the routine Preparing creates them and parks them through Put.
 */
using System.Collections;

namespace Zentro;

/// <summary>A view that is put into a pool when it is killed, and used again later.</summary>
public interface IReserved
{
    /// <summary>Resets the view, so that nothing is left of its last use.</summary>
    void Rollout();
}

/// <summary>The pool of views that can be used again.</summary>
public static class Reserve
{
    static readonly List<ContextedBehaviour> pool = [];
    static readonly OrderedDictionary<ContextedBehaviour, int> prepareOrder = [];
    static Transform? root;
    static bool _isPreparing;

    static Transform Root
    {
        get
        {
            if (root != null)
                return root;
            // A new root starts with an empty list. Put reads Root before it adds its view, so
            // this clearing can't drop that view.
            pool.Clear();
            OnLaunchAttribute.unload += pool.Clear;
            return root = new SceneObject("Reserved").Transform;
        }
    }

    public static void Put(IReserved reserved)
    {
        if (reserved is not ContextedBehaviour view)
            throw new ArgumentException("Only ContextedBehaviour items can be reserved");
        // A view listed twice could be given to two callers of Take. The flag is set before
        // Rollout, so a nested Put also ends here.
        if (view.isParked)
            return;

        view.isParked = true;
        reserved.Rollout();
        view.active = false;
        view.Transform.SetParent(Root, keepWorld: false);
        view.Transform.Reset();
        pool.Add(view);
    }

    public static L? Take<L>(Func<L, bool>? condition, LiveContext? context = null) where L : ContextedBehaviour =>
        Take(condition, static (L view, Func<L, bool>? condition) => condition?.Invoke(view) ?? true, context);

    // Compares the name of the template, because the view itself may have been renamed.
    public static L? Take<L>(string name, LiveContext? context = null) where L : ContextedBehaviour =>
        Take(name, static (L view, string name) => view.original?.Name == name, context);

    public static L? Take<L>(L reference, LiveContext? context = null) where L : ContextedBehaviour =>
        Take(TemplateOf(reference), static (L view, SceneObject template) => view.original == template, context);

    public static IEnumerable<ContextedBehaviour> AllByReference(ContextedBehaviour reference) =>
        pool.Where(view => view.original == TemplateOf(reference));

    /// <summary>
    /// Fills the pool until it has <paramref name="count"/> copies of <paramref name="content"/>. This may take several frames.
    /// </summary>
    public static void Prepare(ContextedBehaviour content, int count)
    {
        if (count <= 0 || content is not IReserved)
            return;

        // The larger wish wins: 5 and then 3 leaves 5. The entry must be there before Run, which
        // executes the first step at once and would find nothing to do.
        prepareOrder[content] = Math.Max(count, prepareOrder.GetValueOrDefault(content));
        if (!_isPreparing)
            Preparing().Run();
    }

    /// <summary>
    /// A copy leads to its template and a template to itself, so either can serve as the reference.
    /// </summary>
    static SceneObject TemplateOf(ContextedBehaviour reference) => reference.original ?? reference.Object;

    static L? Take<L, TWanted>(TWanted wanted, Func<L, TWanted, bool> fits, LiveContext? context) where L : ContextedBehaviour
    {
        for (var i = 0; i < pool.Count; i++)
        {
            if (pool[i] is not L { IsDestroyed: false } view || !fits(view, wanted))
                continue;

            pool.RemoveAt(i);
            view.isParked = false;
            view.Transform.SetParent(null, keepWorld: false);
            view.active = true;
            context?.Add(view);
            return view;
        }
        return null;
    }

    static IEnumerator Preparing()
    {
        _isPreparing = true;
        try
        {
            var frameIsFull = new DelayedAccess(1f / 30);
            while (prepareOrder.Count > 0)
            {
                if (frameIsFull.GetAccess())
                {
                    yield return null;
                    frameIsFull.ResetTimer();
                }

                // Read anew in each pass, because Prepare may raise the number between frames.
                // Copies taken from the pool meanwhile no longer count, so they are replaced.
                var (content, wanted) = prepareOrder.GetAt(0);
                if (AllByReference(content).Count() >= wanted)
                {
                    prepareOrder.RemoveAt(0);
                    continue;
                }

                var copy = AssetManager.Instantiate(TemplateOf(content).Get<ContextedBehaviour>()!, context: null);
                // A parked view belongs to no context; Take adds it to the one its next user
                // passes.
                copy.context.Remove(copy);
                Put((IReserved)copy);
            }
        }
        finally
        {
            _isPreparing = false;
        }
    }
}
