namespace ZMatchThree.Core;

/// <summary>
/// A setting that a level file gives to one <see cref="LevelContent"/>, such as a chip or a goal. The file has one record for each content,
/// and the setting is a key in it, such as "count".
/// </summary>
public abstract class ContentInfoVariable : ISerializable
{
    public abstract void Serialize(Writer writer);

    public abstract void Deserialize(Reader reader);
}

public sealed class CountVariable : ContentInfoVariable
{
    public int value = 1;

    public override void Serialize(Writer writer) => writer.Write("count", value);

    public override void Deserialize(Reader reader) => reader.Read("count", ref value);
}
