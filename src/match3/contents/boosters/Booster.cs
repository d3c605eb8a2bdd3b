/*
 * Holds what boosters share: the stock in the inventory, the button, the animation and the way to
 * the store. SetupBody links a button to its booster, and a click travels back through
 * BoosterButton to OnClick, which subclasses define. Redeem takes one item, and PlayAnimation runs
 * an action through BoosterAnimationBody. Neither calls the other, so their order is up to the
 * caller.
 */
using System.Collections;
using Zentro.Store;
using ZMatchThree.Meta;

namespace ZMatchThree.Core;

/// <summary>An item that helps the player in a level. The player's inventory counts it under the booster's ID.</summary>
public abstract class Booster : LevelContent, IVirtualizedScrollItem, ILocalized
{
    const float CenteringSeconds = 0.4f;

    public string? iconName;
    public string? animationName;
    public string? buttonName;

    protected ContentSound? sound;

    int Count => PlayerData.inventory.GetItemCount(ID);

    public override Type GetContentBaseType() => typeof(Booster);

    public abstract void OnClick();

    public virtual IEnumerable GetLocalizationKeys() => Array.Empty<string>();

    public bool CanBeRedeemed() => Count > 0;

    public bool Redeem()
    {
        if (!CanBeRedeemed())
            return false;

        // Spending comes before the event and the refresh, so that listeners already see the lower
        // count.
        PlayerData.inventory.SpendItems(ID, 1);
        scriptEvents.onRedeemBooseter(this);
        UIRefresh.Invoke();
        PlayerData.SetDirty();
        return true;
    }

    public string? GetBodyPrefabName() => buttonName;

    public virtual void SetupBody(VirtualizedScrollItemBody body)
    {
        if (body is not BoosterButton button)
            return;

        button.booster = this;
        button.icon?.Sprite = AssetManager.GetAsset<Sprite>(iconName);
        button.icon?.Color = button.icon.Sprite ? Color.White : Color.Clear;
        // The two views exclude each other: at 0 the empty mark shows, from 1 on the number.
        button.empty?.SetActive(Count < 1);
        button.count?.Object.SetActive(Count > 0);
        button.count?.Text = Count.ToString();
    }

    /// <summary>Plays the booster's animation. The callback runs for each event of the animation, or once if there is no event.</summary>
    public IEnumerator PlayAnimation(Action<string?> onCallback)
    {
        var template = AssetManager.GetPrefab<BoosterAnimationBody>(animationName);
        var show = template is null ? null : AssetManager.Emit(template, context);
        // Records whether an event ran the callback. If none did, it runs after the animation with
        // a null name, so that the booster's action isn't lost; handlers must accept null.
        var called = false;
        sound = show.Get<ContentSound>();
        if (show)
        {
            show.Transform.SetParent(field.root, keepWorld: false);
            show.Transform.Reset();
            show.Transform.LocalPosition = position.XYZ;
            show.callback = Call;
            sound?.Play("Redeem");
            yield return show.Get<ContentAnimator>()?.PlayAndWait("Redeem");
        }

        if (!called)
            Call(null);
        show?.Kill();

        void Call(string? name)
        {
            called = true;
            sound?.Play("Callback");
            onCallback(name);
        }
    }

    public IEnumerator ShowInStore()
    {
        yield return Page.Get(LevelPages.Store)?.ShowAndWait();
        // The list is looked up only after the page has opened. It then moves to a pack that has
        // this booster's ID among its counted items.
        Behaviour.Get<StoreList>()?.CenterTo<StorePack>(
            pack => pack.items.OfType<StorePackItemCount>().Any(item => item.itemID == ID), CenteringSeconds);
    }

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
        reader.Read("iconName", ref iconName);
        reader.Read("animationName", ref animationName);
        reader.Read("buttonName", ref buttonName);
    }
}

public sealed class BoosterButton : VirtualizedScrollItemBody
{
    public Booster? booster;
    public Image? icon;
    public Label? count;
    public SceneObject? empty;
    public SceneObject? selected;
    public Label? title;
    public Label? description;

    public override void Initialize()
    {
        base.Initialize();
        Object.Get<Button>()?.SetAction(OnClick);
    }

    /// <summary>
    /// A button without a booster ignores the click.
    /// </summary>
    public void OnClick() => booster?.OnClick();

    /// <summary>
    /// Cuts the link, so that a button back in reserve doesn't act for its former booster.
    /// </summary>
    public override void Rollout() => booster = null;
}

public sealed class BoosterAnimationBody : SpaceObject, IReserved
{
    public Action<string?>? callback;

    /// <summary>
    /// Forwards the event's name to the local Call of PlayAnimation.
    /// </summary>
    public void Callback(string callbackName) => callback?.Invoke(callbackName);

    /// <summary>
    /// Drops the delegate, which would otherwise keep the last booster reachable.
    /// </summary>
    public void Rollout() => callback = null;
}
