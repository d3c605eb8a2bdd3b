/*
 * Requests the whole raid history when it opens and creates one panel for each raid of a known
 * type. A failed request closes the popup.
 */
using Feature.Location;
using Vexo.App;
using Vexo.Assets;
using static Vexo.App.NewsFeedService;

namespace Vexo.UI;

/// <summary>Lists the raids of other players on the player's village, the newest first.</summary>
public sealed class NewsFeedPopup : PopupBase
{
    Transform _itemsContainer = null!;
    NewsFeedPanelItem _newsFeedPanelItemPrefab = null!;
    SceneObject _emptyListText = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        new GetNewsFeedDataCommand()
            .GetAllHistoryItems()
            .WithResponseCallback(history => Show(history.userHistory ?? []))
            .WithFailedResponseCallback(ClosePopup)
            .Execute();
    }

    public override void ClosePopup()
    {
        // The failure callback can arrive after the popup has been destroyed.
        if (!IsDestroyed)
            ClosePopup("NewsFeedPopup_Outro");
    }

    protected override void OnDestroyed()
    {
        ProfileSpritesService.UnloadAssets();
        base.OnDestroyed();
    }

    void Show(List<NewsFeedMessage> history)
    {
        if (IsDestroyed)
            return;

        // Raids with equal dates keep the server's order, because this sort is stable.
        foreach (var message in history.OrderByDescending(message => message.nowDate))
        {
            // An entry of another type, such as None, is logged and skipped, and the rest of the
            // list still appears.
            if (message.type is NewsFeedItemType.Attacked or NewsFeedItemType.Shielded or NewsFeedItemType.Stolen)
                _newsFeedPanelItemPrefab.Instantiate(_itemsContainer).SetNewsFeedPanelItem(message);
            else
                VexoLog.LogError("NewsFeedPanelItem: Missing type for news feed item!");
        }

        // Counts the panels instead of the history, so the text also appears when each entry was
        // skipped.
        _emptyListText.SetActive(_itemsContainer.ChildCount == 0);
    }
}
