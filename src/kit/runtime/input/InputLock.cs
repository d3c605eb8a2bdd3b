namespace Zentro;

/// <summary>Lets a tutorial switch off every <see cref="Button"/>, or all except those whose IDs are added as pass keys.</summary>
public static class InputLock
{
    static readonly HashSet<string> keys = [];
    static bool full;

    public static bool GetAccess(string key) => !full && (keys.Count == 0 || keys.Contains(key));

    public static void AddPassKey(string key) => keys.Add(key);

    public static void LockEverything()
    {
        keys.Clear();
        full = true;
    }

    public static void Unlock()
    {
        keys.Clear();
        full = false;
    }
}
