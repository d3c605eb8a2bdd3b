/*
 * Base of the level items that act through OnClick, with three names saved along with the content.
 */
namespace ZMatchThree.Core;

/// <summary>An inventory item that helps in a level; its content ID is the item's ID.</summary>
public abstract class Booster : LevelContent
{
    public string? iconName;
    public string? animationName;
    public string? buttonName;

    /// <summary>
    /// Names Booster itself rather than the concrete class, so subclasses that keep this share one
    /// base type.
    /// </summary>
    public override Type GetContentBaseType() => typeof(Booster);

    public abstract void OnClick();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("iconName", iconName);
        writer.Write("animationName", animationName);
        writer.Write("buttonName", buttonName);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        // These keys must stay the same as in Serialize, or saved names are no longer found.
        reader.Read("iconName", ref iconName);
        reader.Read("animationName", ref animationName);
        reader.Read("buttonName", ref buttonName);
    }
}
