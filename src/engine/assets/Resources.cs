namespace Gemtide.Engine;

/// <summary>Loads the game's own assets: templates (as an object or a component), sprites, clips, data assets, texts and bytes.</summary>
public static class Resources
{
    internal const string PackageName = "game";

    internal static Library Library =>
        field ??= new Library(Package.OpenTrusted(Path.Combine(Folders.Shipped, PackageName + Package.Extension)));

    /// <summary>Loads an asset by its path without extension. Returns null and logs an error if the asset is missing.</summary>
    public static T? Load<T>(string path) where T : class
    {
        var asset = Find<T>(path);
        if (asset is null)
            Log.Error($"There is no {typeof(T).Name} \"{path}\".");
        return asset;
    }

    /// <summary>Like Load, but logs nothing if the asset is missing.</summary>
    public static T? Find<T>(string path) where T : class => Library.Load<T>(path);

    /// <summary>The operation completes in a later frame.</summary>
    public static Operation<T> LoadAsync<T>(string path) where T : class => Later(() => Load<T>(path));

    /// <summary>The asset paths that start with this prefix, always in the same order. Doesn't load the assets.</summary>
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
