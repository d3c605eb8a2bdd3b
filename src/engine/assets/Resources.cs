namespace Gemtide.Engine;

/// <summary>What is built in: templates (whole, or a component of the root), sprites, clips, data assets, texts and bytes.</summary>
public static class Resources
{
    internal const string PackageName = "game";

    internal static Library Library =>
        field ??= new Library(Package.OpenTrusted(Path.Combine(Folders.Shipped, PackageName + Package.Extension)));

    /// <summary>By path without extension. Null, with an error in the log, when it is missing.</summary>
    public static T? Load<T>(string path) where T : class
    {
        var asset = Find<T>(path);
        if (asset is null)
            Log.Error($"There is no {typeof(T).Name} \"{path}\".");
        return asset;
    }

    /// <summary>For what may well be missing: says nothing.</summary>
    public static T? Find<T>(string path) where T : class => Library.Load<T>(path);

    /// <summary>Ends in a later frame.</summary>
    public static Operation<T> LoadAsync<T>(string path) where T : class => Later(() => Load<T>(path));

    /// <summary>The paths that start with a prefix, in a fixed order. Loads nothing.</summary>
    public static List<string> Names<T>(string prefix = "") where T : class =>
        [.. Library.Names(typeof(T)).Where(name => name.StartsWith(prefix.Replace('\\', '/'), StringComparison.OrdinalIgnoreCase))];

    public static List<T> LoadAll<T>(string prefix) where T : class => [.. Names<T>(prefix).Select(Find<T>).OfType<T>()];

    internal static Operation<T> Later<T>(Func<T?> load)
    {
        var operation = new Operation<T>();
        MainThread.Post(() => operation.Complete(load()));
        return operation;
    }
}
