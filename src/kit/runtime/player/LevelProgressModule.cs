namespace ZMatchThree.Meta;

/// <summary>The score of each level, by world. Call <c>SetDirty</c> after changing a score, so that it is saved.</summary>
[SerializeShort]
public sealed class LevelProgressModule : GameData.Module
{
    readonly Dictionary<string, World?> worlds = [];

    public World? GetWorldPropgress(string? worldName, bool createNew = true)
    {
        // When an empty name is read from a file, it becomes null.
        worldName ??= "";
        return worlds.Get(worldName) ?? (createNew ? worlds[worldName] = new World() : null);
    }

    public override void Serialize(Writer writer) => writer.Write("worlds", worlds);

    public override void Deserialize(Reader reader) => worlds.Reuse(reader.ReadDictionary<World>("worlds"));

    [SerializeShort]
    public sealed class World : ISerializable
    {
        readonly List<Level> levels = [];

        public Level? GetLevel(string levelID) => levels.Find(level => level.ID == levelID);

        public int GetBestScore(string levelID) => GetLevel(levelID)?.score ?? 0;

        /// <summary>Stores the score even if it is lower than the old one. The caller must compare them.</summary>
        public void SetBestScore(string levelID, int score)
        {
            if (GetLevel(levelID) is { } level)
                level.score = score;
            else
                levels.Add(new Level { ID = levelID, score = score });
        }

        public bool Complete(string levelID) => GetBestScore(levelID) > 0;

        public void Serialize(Writer writer) => writer.Write("levels", levels);

        public void Deserialize(Reader reader) => levels.Reuse(reader.ReadCollection<Level>("levels").NotNull());
    }

    [SerializeAs("LevelProgress")]
    public sealed class Level : ISerializable
    {
        public string ID = "";
        public int score;

        public void Serialize(Writer writer)
        {
            writer.Write("ID", ID);
            writer.Write("score", score);
        }

        public void Deserialize(Reader reader)
        {
            ID = reader.Read<string>("ID") ?? "";
            reader.Read("score", ref score);
        }
    }
}
