using Zentro.Store;

namespace ZMatchThree.Meta;

/// <summary>
/// Gives access to the player's progress in the save file, and can replace it with another copy, such as one from the cloud.
/// </summary>
public static class PlayerData
{
    /// <summary>While this is true, no level starts and no store pack can be bought.</summary>
    public static bool silentMode;

    public static DataInfo info => App.data.GetModule<DataInfo>();
    public static Inventory inventory => App.data.GetModule<Inventory>();

    public static StoreData store => App.data.GetModule<StoreData>();

    public static LevelProgressModule levelProgress => App.data.GetModule<LevelProgressModule>();
    public static LifeSystemData life => App.data.GetModule<LifeSystemData>();

    public static bool IsSilentMode() => silentMode;

    public static GameData.Module[] GetModules() => [info, inventory, levelProgress, life, store];

    public static IEnumerable<string> GetModuleKeys() => GetModules().Select(module => module.GetKey());

    public static void SetDirty() => GetModules().ForEach(module => module.SetDirty());

    public static void Clear()
    {
        App.data.Clear();
        UIRefresh.Invoke();
    }

    public static Dictionary<string, string> GetRawData() => ModulesToRawData(GetModules());

    public static Dictionary<string, string> ModulesToRawData(IEnumerable<GameData.Module> modules) =>
        modules.Select(module => KeyValuePair.Create(module.GetKey(), module.ToRaw())).ToDictionary();

    /// <summary>Returns copies of the modules whose keys are in the data, with the data read into them.</summary>
    public static GameData.Module[] RawDataToModules(IReadOnlyDictionary<string, string> data) =>
    [
        .. ModulesNamedIn(data)
            .Select(module => module.Clone())
            .Initialize(copy => Serializator.FromTextData(copy, data[copy.GetKey()])),
    ];

    /// <summary>
    /// Replaces the player's progress with the data. If the data says when it was saved and the present progress is newer, nothing changes,
    /// unless <paramref name="force"/> is true.
    /// </summary>
    public static void SetRawData(IReadOnlyDictionary<string, string> data, bool force = false)
    {
        if (!force && data.ContainsKey(info.GetKey()))
        {
            Conflict(RawDataToModules(data), GetModules());
            return;
        }
        foreach (var module in ModulesNamedIn(data))
        {
            Serializator.FromTextData(module, data[module.GetKey()]);
            module.SetDirty();
        }
        UIRefresh.Invoke();
    }

    public static void Conflict(GameData.Module[] cloud, GameData.Module[] local)
    {
        var keepLocal = false;
        if (local.CastOne<DataInfo>() is { } localInfo && !localInfo.IsEmpty())
        {
            if (cloud.CastOne<LifeSystemData>() is { } cloudLives)
                Integration.Get<LifeSystem>()?.Normalize(cloudLives, Clock.UtcNow);
            keepLocal = !IsTheSame(cloud, local) && localInfo.lastSaveTime > SaveTimeOf(cloud);
        }
        Apply(keepLocal ? local : cloud);
    }

    /// <summary>Whether both sets of modules hold the same progress. The times at which they were saved don't matter.</summary>
    public static bool IsTheSame(IEnumerable<GameData.Module> data1, IEnumerable<GameData.Module> data2) =>
        ProgressTexts(data1).SequenceEqual(ProgressTexts(data2));

    internal static void Apply(GameData.Module[] modules) => SetRawData(ModulesToRawData(modules), force: true);

    internal static DateTime SaveTimeOf(GameData.Module[] modules) => modules.CastOne<DataInfo>()?.lastSaveTime ?? default;

    static IEnumerable<GameData.Module> ModulesNamedIn(IReadOnlyDictionary<string, string> data) =>
        GetModules().Where(module => data.ContainsKey(module.GetKey()));

    static IEnumerable<string> ProgressTexts(IEnumerable<GameData.Module> modules) =>
        modules.Where(module => module is not DataInfo).Select(module => module.ToRaw()).Order(StringComparer.Ordinal);

    public sealed class DataInfo : GameData.Module
    {
        public DateTime lastSaveTime;

        public bool IsEmpty() => lastSaveTime.Ticks == 0;

        public override void Serialize(Writer writer) => writer.Write("lastSaveTime", lastSaveTime);

        public override void Deserialize(Reader reader) => reader.Read("lastSaveTime", ref lastSaveTime);
    }
}
