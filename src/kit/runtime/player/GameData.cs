using System.Collections;

namespace Zentro;

/// <summary>The player's save file. Without <c>cryptKey</c>, it isn't encrypted.</summary>
public sealed class GameData(string name, string? cryptKey) : ModuleFile<GameData.Module>(name + ".zs", cryptKey, secondsBetweenWrites: 1)
{
    const string backupFileFormat = "{0}_backup.zs";

    public IEnumerator Load()
    {
        ReadAndWatch($"Game Data ({FileName})");
        yield break;
    }

    public void Backup(string name) => Save(backupFileFormat.FormatText(name));

    /// <summary>Replaces the modules with those of a backup. If there is no such backup, nothing changes.</summary>
    public void Restore(string name) => ReadFromFile(backupFileFormat.FormatText(name));

    public abstract class Module : StoredModule
    {
        /// <summary>The module's key in the result of <see cref="ZMatchThree.Meta.PlayerData.GetRawData"/>.</summary>
        public virtual string GetKey() => GetType().Name.ToLowerInvariant();
    }
}
