/*
 * Supplies the goods of the store and the button body that displays them. StoreList selects the
 * goods of its group, and SetupBody writes the name, details and icon of a good into a
 * StoreGoodButton. The base class leaves the buy button alone; subclasses and SetupLockButton set
 * it through SetAction. The ID of a good also serves as its access key and as part of its
 * localization keys, so changing it affects all three.
 */
using System.Collections;
using Zentro.ComposedPages;
using ZMatchThree.Meta;

namespace Zentro.Store;

/// <summary>An item that can be shown in a row of the store's list, or on a card of an offer.</summary>
public class StoreGood : StoreItem, ILocalized, IBody, IVirtualizedScrollItem
{
    const string lockedLocalizationKey = "Pages/Store/locked";

    public string group = "";
    public string? iconName;
    public int order;
    public bool alwaysAccess;

    public Type BodyType => typeof(StoreGoodButton);

    public string bodyName { get; set; } = "";

    public string LocalizatedNameKey => $"Store/{ID}/title";

    public string LocalizatedDetailsKey => $"Store/{ID}/details";

    public string LocalizatedName => LocalizatedNameKey.localized();

    public string LocalizatedDetails => LocalizatedDetailsKey.localized();

    /// <summary>
    /// Without an action, the label replaces the button: an owned pack hides buy and shows its text
    /// in noAction. If the body has no noAction label, buy stays visible with a null action and the
    /// text goes to cost.
    /// </summary>
    public static void SetAction(StoreGoodButton button, string? label, Action? action)
    {
        var isButton = action is not null || button.noAction is null;
        button.buy?.SetAction(action);
        button.buy?.active = isButton;
        button.noAction?.Object.SetActive(!isButton);
        (isButton ? button.cost : button.noAction)?.Text = label ?? "";
    }

    /// <summary>
    /// The ID is looked up as an access key, so a pack unlocks this good by listing the ID among
    /// its keys.
    /// </summary>
    public bool HasAccess() => alwaysAccess || PlayerData.store.HasAccess(ID);

    public virtual string GetDetails() => LocalizatedDetails;

    public string GetBodyPrefabName() => bodyName;

    public virtual IEnumerable GetLocalizationKeys() => new[] { lockedLocalizationKey, LocalizatedNameKey, LocalizatedDetailsKey };

    public virtual void SetupBody(VirtualizedScrollItemBody body)
    {
        if (body is not StoreGoodButton button)
            return;

        button.Object.Name = ID;
        button.title?.Text = LocalizatedName;
        button.details?.Text = GetDetails();
        button.icon?.Sprite = AssetManager.GetAsset<Sprite>(iconName);
        // Enabled is set in both cases, so an image that was turned off for a good without an icon
        // comes back when the same body shows another good.
        button.icon?.Enabled = !string.IsNullOrEmpty(iconName);
    }

    /// <summary>
    /// The popup offers the packs whose access keys contain this ID. The class name
    /// StoreItemComposed doubles as the layout name, so renaming the class changes which layout is
    /// requested.
    /// </summary>
    public virtual void SetupLockButton(StoreGoodButton button) => SetAction(
        button,
        lockedLocalizationKey.localized(),
        () => ComposedPage.ByID("Popup")?.Show(new UnlockPackOfferPage(ID, nameof(StoreItemComposed))));

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("group", group);
        writer.Write("bodyName", bodyName);
        // The stored name is "icon", not the field's name; Deserialize must read the same one.
        writer.Write("icon", iconName);
        writer.Write("order", order);
        writer.Write("alwaysAccess", alwaysAccess);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        group = reader.Read<string>("group") ?? "";
        bodyName = reader.Read<string>("bodyName") ?? "";
        reader.Read("icon", ref iconName);
        reader.Read("order", ref order);
        reader.Read("alwaysAccess", ref alwaysAccess);
    }
}

/// <summary>A heading in the store's list.</summary>
public sealed class StoreTopic : StoreGood;

public sealed class StoreGoodButton : VirtualizedScrollItemBody
{
    public Image? icon;
    public Label? title;
    public Label? details;
    public Label? cost;
    public Button? buy;

    /// <summary>A text that replaces the button if the good can't be bought.</summary>
    public Label? noAction;

    public SceneObject? savings;

    /// <summary>
    /// StorePack.SetupBody is what turns the badge on. A good of another kind doesn't touch it and
    /// would keep the badge of a pack shown before on this body.
    /// </summary>
    public override void Rollout() => savings?.SetActive(false);
}

public sealed class StoreList : VirtualizedScroll
{
    /// <summary>The name of the group that is listed, or an empty text for all goods.</summary>
    public string group = "";

    /// <summary>
    /// OrderBy is stable, so goods with an equal order keep their sequence from the storage.
    /// </summary>
    public override void Initialize() =>
        SetList(StoreItem.storage.Items<StoreGood>().Where(good => group == "" || good.group == group).OrderBy(good => good.order));
}
