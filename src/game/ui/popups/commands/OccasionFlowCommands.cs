using Vexo.App;
using Vexo.Assets;
using Vexo.Services.Tutorial;
using static Vexo.App.AppDesignDataObjects;
using static Vexo.UI.PopupsFlowCommand;

namespace Vexo.UI;

/// <summary>Shows the popups that follow a login. After them, the game downloads all bundles that are still missing.</summary>
public sealed class LoginPopupsFlowCommand : BasicCommand
{
    protected override void InternalExecute()
    {
        if (TutorialService.IsFtueRunning || GameManager.GetPopupFlowSettingsDesign()?.loginPopups is not { Count: > 0 } popups)
            return;

        if (GameManager.GetUserData()!.isUserHistoryEmpty)
            popups.RemoveAll(type => type == PopupType.NewsFeed);
        if (ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SKIP_LOGIN_POPUPS_FLOW))
            popups.Clear();
        new PopupsFlowCommand(popups, SaleTriggerType.loginPopups)
            .WithReachedEndOfFlowCallback(() => new AssetBundlesRemainingDownloader().Init())
            .Execute();
    }
}

public sealed class OutOfCoinsPopupsFlowCommand() : ShortageFlowCommand(SaleTriggerType.OutOfCoinsPopups, flows => flows.outOfCoinsPopups);

public sealed class OutOfMovesPopupsFlowCommand() : ShortageFlowCommand(SaleTriggerType.OutOfMovesPopups, flows => flows.outOfMovesPopups);

/// <summary>Shows the popups for a player who has run out of coins or moves. If the server lists none, the flow ends at once.</summary>
public abstract class ShortageFlowCommand(SaleTriggerType trigger, Func<PopupsFlowSettings, List<PopupType>> popupsOf) : BasicCommand
{
    Action? _reachedEndOfFlowCallback;

    public ShortageFlowCommand WithReachedEndOfFlowCallback(Action? callback) => this.With(() => _reachedEndOfFlowCallback += callback);

    protected override void InternalExecute() =>
        new PopupsFlowCommand(popupsOf(GameManager.GetPopupFlowSettingsDesign() ?? new()), trigger)
            .WithReachedEndOfFlowCallback(_reachedEndOfFlowCallback)
            .Execute();
}
