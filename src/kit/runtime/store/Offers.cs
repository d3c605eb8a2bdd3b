using Zentro.ComposedPages;
using ZMatchThree.Meta;

namespace Zentro.Store;

public abstract class Offer : ISerializableID
{
    public static Storage<Offer> storage => field ??= new("Offers", TextCatalog.StreamingAssets, encrypted: true);

    public string ID { get; set; } = "";

    public abstract void Show();

    public virtual void Serialize(Writer writer) => writer.Write("ID", ID);

    public virtual void Deserialize(Reader reader) => ID = reader.Read<string>("ID") ?? "";
}

/// <summary>
/// An offer to the player. <see cref="ShowOffer()"/> shows the one that code has requested with <see cref="Order"/> or, if there is none, a
/// random one that is ready and isn't marked as <see cref="Parameters.OrderOnly"/>.
/// </summary>
public abstract class UXOffer : Offer
{
    [Flags]
    public enum Parameters { OrderOnly = 1 }

    static readonly Queue<Offer> ordered = [];

    public Parameters parameters;

    public static void Order(Offer? offer)
    {
        if (offer is not null)
            ordered.Enqueue(offer);
    }

    public static void ShowOfferOrdered()
    {
        if (ordered.TryDequeue(out var offer))
            offer.Show();
    }

    public static void ShowOffer(Offer? offer) => offer?.Show();

    public static void ShowOffer() => ShowOffer(ordered.TryDequeue(out var queued)
        ? queued
        : storage.Items<UXOffer>().Where(offer => !offer.parameters.HasFlag(Parameters.OrderOnly) && offer.IsReady()).GetRandom());

    public abstract bool IsReady();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("parameters", parameters);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("parameters", ref parameters);
    }
}

public abstract class UXOfferComposedPage : UXOffer
{
    public abstract ComposedPages.Page GetPage();

    public override void Show() => ComposedPage.ByID("Offer")?.Show(GetPage());
}

/// <summary>An offer for a store pack. It is ready if the player hasn't got the pack yet and the pack would unlock something new.</summary>
public abstract class StorePackOffer : UXOffer
{
    public string? packID;

    public StorePack? GetPack() => StoreItem.storage.GetItemByID<StorePack>(packID);

    public override bool IsReady() =>
        GetPack() is { } pack && !PlayerData.store.HasKeychain(pack.ID) && !pack.GetAccessKeys().All(PlayerData.store.HasAccess);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("packID", packID);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("packID", ref packID);
    }
}
