using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

public sealed class LeaderboardSideButton : SideButtonBase
{
    public override void OnClickSideButton() => Open(new ShowLeaderboardPopupCommand());
}

public sealed class NewsFeedSideButton : SideButtonBase
{
    public override void OnClickSideButton() => Open(new ShowNewsFeedPopupCommand());
}

public sealed class LocationsProgressionSideButton : SideButtonBase
{
    public override void OnClickSideButton() =>
        Open(new GetPopupCommand(PopupsNames.LOCATIONS_PROGRESSION_POPUP, AssetBundleType.Locations_Progression_View));
}

/// <summary>Counts down to the next treat, then shows its badge.</summary>
public sealed class TreatStreakSideButton : SideButtonBase
{
    ButtonTimerObject _timerObject = null!;

    public override void InitButton()
    {
        base.InitButton();
        _timerObject.WithTimerName(nameof(TreatStreakSideButton)).WithTimerEndedCallback(OnTimerFinished).HideTimer();
        UpdateEndDate();
    }

    public override void OnClickSideButton() =>
        Open(new GetPopupCommand(PopupsNames.TREAT_STREAK_POPUP, AssetBundleType.Treat_Streak).WithCommandFailedCallback(LogFailure));

    public void UpdateEndDate()
    {
        ToggleNotificationObject(false);
        if (GameManager.GetUserData()?.treatStreakEndDate is { } end)
            _timerObject.WithEndDate(end).UpdateTimer();
    }

    static void LogFailure() => VexoLog.LogError("TreatStreakSideButton: There was an error in the ShowTreatStreakPopupCommand!");

    void OnTimerFinished()
    {
        _timerObject.HideTimer();
        ToggleNotificationObject(true);
    }
}

/// <summary>Stands in a screen by itself; the side buttons' manager doesn't place it.</summary>
public class CoinStoreSideButton : Component
{
    protected VexoButton _button = null!;

    public void LoadPopup()
    {
        ToggleButtonInteraction(false);
        new ShowCoinStorePopupCommand().WithAutoShowPopup().WithEndedCallback(Reset).Execute();
    }

    public void Reset() => ToggleButtonInteraction(true);

    public void ToggleButtonInteraction(bool state) => _button.Interactable = state;

    protected override void OnStart() => _button.AddListener(LoadPopup, resetButton: true);
}
