/*
 * Gives a stored level its place in a world and access to the player's best score for it. The
 * score is kept in the player's progress under the world name and the level ID, not in the level,
 * so both must be set before a score is read or recorded.
 */
using ZMatchThree.Meta;

namespace ZMatchThree.Core;

/// <summary>A numbered level in a series of levels. The series is called a world.</summary>
[SerializeShort]
public sealed class LevelScriptOrdered : LevelScriptBase
{
    public int order;
    public string worldName = "";
    public string path = "";

    public override string LocalizationPath => $"{worldName}/{localizationKey}";

    /// <summary>The player's best score; 0 until the level has been won.</summary>
    public int BestScore => Progress.GetBestScore(ID ?? "");

    /// <summary>
    /// Looked up at each use, so it follows a change of worldName.
    /// </summary>
    LevelProgressModule.World Progress => PlayerData.levelProgress.GetWorldPropgress(worldName)!;

    public void RecordScore(int score)
    {
        // With a best score of 500, a score of 500 is ignored and 501 is stored.
        if (score <= BestScore)
            return;

        Progress.SetBestScore(ID ?? "", score);
        PlayerData.SetDirty();
    }

    public void OnSelect()
    {
        LevelLabels.Set("LevelNumber", order.ToString());
        LevelLabels.Set("Score", BestScore.ToString());
    }

    public override string ToString() => $"{order}. {base.ToString()}";

    public override void Serialize(Writer writer)
    {
        writer.Write("order", order);
        writer.Write("world", worldName);
        writer.Write("path", path);
        base.Serialize(writer);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("order", ref order);
        worldName = reader.ReadOr("world", worldName) ?? "";
        base.Deserialize(reader);
    }
}
