namespace ZMatchThree.Core;

/// <summary>Describes one piece of content in a level file: the prototype from which it is copied, and the settings of the copy.</summary>
[SerializeShort]
public sealed class ContentInfo : ISerializable
{
    ContentInfoVariable[]? variables;

    public ContentInfo() { }

    public ContentInfo(LevelContent? reference, IEnumerable<ContentInfoVariable>? variables = null)
    {
        SetReference(reference);
        this.variables = variables?.ToArray();
    }

    public LevelContent? Reference { get; private set; }

    public Type? BaseType => Reference?.GetContentBaseType();

    public string? ID => Reference?.ID;

    public void SetReference(LevelContent? reference)
    {
        if (reference?.IsAlive() == true)
            Reference = reference;
    }

    public IEnumerable<ContentInfoVariable> Variables() => (variables ??= Reference?.EmitVariables().ToArray()) ?? [];

    public T? GetVariable<T>() where T : ContentInfoVariable => Variables().OfType<T>().FirstOrDefault();

    /// <summary>
    /// Returns a copy of <see cref="Reference"/> with the settings from <see cref="Variables"/>, or null if there is no Reference.
    /// </summary>
    public LevelContent? Emit()
    {
        var content = Reference?.Clone();
        content?.ApplyDesign(this);
        return content;
    }

    public void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        foreach (var variable in variables ?? [])
            variable.Serialize(writer);
    }

    public void Deserialize(Reader reader)
    {
        SetReference(LevelContent.GetItem<LevelContent>(reader.Read<string>("ID")));
        variables = null;
        foreach (var variable in Variables())
            variable.Deserialize(reader);
    }
}
