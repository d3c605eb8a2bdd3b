/*
 * Narrows a collection goal to the content with one ID. The ID comes from a level variable or from
 * saved data, and both the icon and the filter read it.
 */
namespace ZMatchThree.Core;

public sealed class ContentCollectionGoal : CollectionGoal
{
    public string? contentID;

    public override bool IsUnique => false;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(ContentIDVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        // A variable without an ID falls back to the first destroyable content that the storage
        // finds, and contentID stays null if it finds none.
        if (variable is ContentIDVariable given)
            contentID = given.id ?? storage.GetItem<SlotContent>(content => content is IDestroyable)?.ID;
    }

    public override Sprite? GetIcon() => AssetManager.GetAsset<Sprite>(GetItem<SlotContent>(contentID)?.miniIcon);

    public override bool ContentFilter(SlotContent content) => content.ID == contentID;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("contentID", contentID);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("contentID", ref contentID);
    }
}
