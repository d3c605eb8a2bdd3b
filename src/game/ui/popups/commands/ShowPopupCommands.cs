/*
 * Gives popups their own command types, which pass a popup name to GetPopupCommand and, where
 * needed, an asset bundle type and a prefab name. Callers configure and execute them through the
 * inherited methods. Two commands change the inherited behaviour: the card pack one overrides how
 * callbacks are set, and the coin store one raises static events when its popup is shown and
 * destroyed.
 */
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.UI.PopupsNames;

namespace Vexo.UI;

public sealed class ShowOutOfCoinsPopupCommand() : GetPopupCommand(OUT_OF_COINS_POPUP);

public sealed class ShowOutOfMovesPopupCommand() : GetPopupCommand(OUT_OF_MOVES_POPUP);

public sealed class ShowNewsFeedPopupCommand() : GetPopupCommand(NEWS_FEED_POPUP, AssetBundleType.News_Feed);

public sealed class ShowLeaderboardPopupCommand() : GetPopupCommand(LEADERBOARD_POPUP, AssetBundleType.Leaderboard);

public sealed class ShowChestOpeningExperiencePopupCommand()
    : GetPopupCommand(CHEST_OPENING_EXPERIENCE_POPUP, AssetBundleType.Chest_Opening_Experience);

/// <summary>Unlike in other commands, a new callback for completion or failure replaces the one that was set before.</summary>
public sealed class ShowCardPackExperiencePopupCommand()
    : GetPopupCommand(CARD_PACK_POPUP, AssetBundleType.Card_Pack_Experience, PREFAB_NAME)
{
    const string PREFAB_NAME = "CardPackExperiencePopupPrefab";

    /// <summary>
    /// Passing null clears the callback, because the field is assigned and not added to.
    /// </summary>
    public override GetPopupCommand WithCommandCompletedCallback(Action<CommandPayload>? callback) =>
        this.With(() => _commandCompletedCallback = callback);

    public override GetPopupCommand WithCommandFailedCallback(Action? callback) => this.With(() => _commandFailedCallback = callback);
}

public sealed class ShowCoinStorePopupCommand() : GetPopupCommand(COIN_STORE_POPUP, AssetBundleType.Coin_Store)
{
    /// <summary>
    /// Both events are static, so a subscriber hears of the store whichever command opened it, and
    /// stays referenced until it unsubscribes.
    /// </summary>
    public static event Action? OnOpeningCoinStoreEvent;
    public static event Action? OnLeftCoinStoreEvent;

    /// <summary>Whether the server has a store. If it has one, it lists the store's bundle.</summary>
    public static bool IsStoreListed =>
        AssetBundlesManager.Instance.GetAssetBundlesNames().Contains(nameof(AssetBundleType.Coin_Store), StringComparer.OrdinalIgnoreCase);

    protected override void Show(CommandPayload payload)
    {
        // Registered before base.Show, so that the callback is in place before the popup can be
        // destroyed.
        WithPopupDestroyedCallback(() => Guarded.Each(OnLeftCoinStoreEvent));
        base.Show(payload);
        // Reached only when base.Show returns; if that throws, the opening isn't announced.
        Guarded.Each(OnOpeningCoinStoreEvent);
    }
}
