using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.UI.PopupsNames;

namespace Feature.Location;

/// <summary>
/// Opens a raid before most other waiting popups. The animation of the journey to the raid may already be running, and another popup would
/// interrupt it.
/// </summary>
public abstract class ShowRaidCommand(string popupName, AssetBundleType bundle, string? assetName = null)
    : GetPopupCommand(popupName, bundle, assetName)
{
    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithPopupType(Popup.PopupTypeEnum.BoardFeature);
}

public sealed class ShowAttackVillagePopupCommand()
    : ShowRaidCommand(ATTACK_EXPERIENCE_VIEW_POPUP, AssetBundleType.Attack_Experience_View, "AttackExperienceViewPrefab");

public sealed class ShowStealSequencePopupCommand() : ShowRaidCommand(STEAL_VIEW_POPUP, AssetBundleType.Steal_Experience_View)
{
    protected override void InternalExecute()
    {
        WithAssetName(DataLayer.Instance.GetStealType() switch
        {
            StealType.Regular => "StealExperienceViewPrefab",
            StealType.Vault => "StealVaultExperienceViewPrefab",
            var unknown => throw new ArgumentOutOfRangeException(nameof(StealType), unknown, null),
        });
        base.InternalExecute();
    }
}
