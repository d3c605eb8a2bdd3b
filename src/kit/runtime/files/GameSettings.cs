/*
 * Keeps settings as texts by key, beside the modules that ModuleFile stores. Load creates the only
 * Instance and reads its file. After that, Set marks the file as dirty and the base class writes
 * it in the background. The dictionary shares the file with the modules, so the overrides also
 * call their base methods.
 */
using System.Collections;

namespace Zentro;

public abstract class SettingsModule : StoredModule;

/// <summary>Settings of the device, such as volumes and language. They aren't part of the player's progress.</summary>
public sealed class GameSettings : ModuleFile<SettingsModule>
{
    readonly Dictionary<string, string?> dictionary = [];

    GameSettings(string? cryptKey) : base("GameSettings.zs", cryptKey, secondsBetweenWrites: 0)
    {
    }

    /// <summary>Null until the settings have been loaded at launch.</summary>
    public static GameSettings? Instance { get; private set; }

    /// <summary>
    /// The body runs when the routine is stepped, not when Load is called. A second run finds
    /// Instance set and ends at once.
    /// </summary>
    public static IEnumerator Load(string? cryptKey)
    {
        if (Instance != null)
            yield break;
        // An empty key is only reported. Loading goes on, and the file is then read and written
        // without encryption.
        if (cryptKey.IsNullOrEmpty())
            Log.Error("You are trying to load settings without cryption key");
        // Set before the file is read, so that modules can already use Instance in Initialize.
        Instance = new GameSettings(cryptKey);
        Instance.ReadAndWatch("Game Settings");
    }

    public string? Get(string? key) => key.IsNullOrEmpty() ? null : dictionary.Get(key);

    public void Set(string key, string? value)
    {
        dictionary[key] = value;
        SetDirty();
    }

    public override void Clear()
    {
        dictionary.Clear();
        // Also marks the file as dirty, so the emptied state gets written.
        base.Clear();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("dictionary", dictionary);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        dictionary.Reuse(reader.ReadDictionary<string>("dictionary"));
    }
}
