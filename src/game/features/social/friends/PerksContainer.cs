/*
 * Shows the claimable perks and marks the tab while there are any. The rows follow the service's
 * list: a claimed perk leaves when HandlePrize has removed it and raised ResetPerksList.
 */
namespace Feature.FriendsAndPerk;

public sealed class PerksContainer : TabContainerBase
{
    readonly Dictionary<string, PerkPanelPrefab> _perksPanelDict = [];
    PerkPanelPrefab _perkPanelPrefab = null!;
    SceneObject _perkNotification = null!;

    public override bool HasNews => Service.IsAnyPerks();

    public override void InitTab()
    {
        FriendsAndPerksService.ResetPerksList += Refresh;
        Refresh(null);
    }

    protected override void OnDestroyed() => FriendsAndPerksService.ResetPerksList -= Refresh;

    /// <summary>
    /// The id goes unused, since Follow finds the vanished rows itself.
    /// </summary>
    void Refresh(string? claimedId)
    {
        var perks = Service.GetPerkPrizes();
        _perkNotification.SetActive(HasNews);
        _emptyListText.SetActive(!HasNews);
        Follow(_perksPanelDict, perks, perk => perk._id ?? "", _perkPanelPrefab, (row, perk) => row.InitPerkPanel(perk));
    }
}
