namespace Gemtide.Engine;

/// <summary>An object, its transform or one of its components. A search can start from each of them.</summary>
public interface IInScene
{
    SceneObject Object { get; }
}

/// <summary>
/// Finds components by class, base class or interface, even on inactive objects. Skips components that are marked for destruction.
/// </summary>
public static class Search
{
    public static T? Get<T>(this IInScene? source) where T : class
    {
        foreach (var component in source?.Object.Components ?? [])
            if (component is T found && !component.IsDoomed)
                return found;
        return null;
    }

    public static Component? Get(this IInScene? source, Type type)
    {
        foreach (var component in source?.Object.Components ?? [])
            if (type.IsInstanceOfType(component) && !component.IsDoomed)
                return component;
        return null;
    }

    public static List<T> GetAll<T>(this IInScene? source) where T : class
    {
        var found = new List<T>();
        if (source is not null)
            CollectOwn(source.Object, found);
        return found;
    }

    public static T GetOrAdd<T>(this IInScene source) where T : Component, new() => source.Get<T>() ?? source.Object.Add<T>();

    /// <summary>Searches the object itself, then its children, depth first.</summary>
    public static T? GetInChildren<T>(this IInScene? source) where T : class
    {
        if (source is null)
            return null;
        if (source.Get<T>() is { } own)
            return own;
        foreach (var child in source.Object.Transform.ChildList)
            if (child.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    public static List<T> GetAllInChildren<T>(this IInScene? source) where T : class
    {
        var found = new List<T>();
        if (source is not null)
            Collect(source.Object.Transform, found);
        return found;
    }

    /// <summary>Searches the object itself, then its parents.</summary>
    public static T? GetInParent<T>(this IInScene? source) where T : class
    {
        for (var at = source?.Object.Transform; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    internal static void Collect<T>(Transform from, List<T> found) where T : class
    {
        CollectOwn(from.Object, found);
        foreach (var child in from.ChildList)
            Collect(child, found);
    }

    static void CollectOwn<T>(SceneObject from, List<T> found) where T : class
    {
        foreach (var component in from.Components)
            if (component is T match && !component.IsDoomed)
                found.Add(match);
    }
}
