using System.Collections;

namespace Zentro;

/// <summary>The player's save file. Without a key text it is plain text.</summary>
public sealed class GameData(string name, string? cryptKey) : ModuleFile<GameData.Module>(name + ".zs", cryptKey, secondsBetweenWrites: 1)
{
    const string backupFileFormat = "{0}_backup.zs";

    public IEnumerator Load()
    {
        ReadAndWatch($"Game Data ({FileName})");
        yield break;
    }

    public void Backup(string name) => Save(backupFileFormat.FormatText(name));

    /// <summary>Replaces the modules by those of a backup; without one they stay.</summary>
    public void Restore(string name) => ReadFromFile(backupFileFormat.FormatText(name));

    public abstract class Module : StoredModule
    {
        /// <summary>The module's name in an exchange with an outside copy of the data.</summary>
        public virtual string GetKey() => GetType().Name.ToLowerInvariant();
    }
}
