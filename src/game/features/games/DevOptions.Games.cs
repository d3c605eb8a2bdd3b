/*
 * Adds the mini games to the developer options, with the dates on which they are next due and the
 * number of pick-axes. ExplainGamesAgain resets the stored first-open keys, so that the next
 * opening counts as the first one again.
 */
using Feature.DigMiniGame;
using Feature.PartyTime;
using Feature.TreatStreak;
using Feature.Tumbo;
using Category = System.ComponentModel.CategoryAttribute;

namespace Vexo.App;

public sealed partial class DevOptions
{
    [Category("Games")] public string NextTreat => DateOrNow(TreatStreakService.Instance.GetTreatStreakTimerDate());
    [Category("Games")] public string NextPartyGift => DateOrNow(PartyTimeService.Instance.GetPartyTimeDataModel().GetNextCollectDate());
    [Category("Games")] public string NextWakeUpGame => DateOrNow(GameManager.GetUserData()?.tumboNextDate);
    [Category("Games")] public long PickAxes => DigMiniGameService.Instance.GetDataModel().GetCurrencyAmount();

    [Category("Games")]
    public void ExplainGamesAgain()
    {
        ConstStoredPrefs.ResetKey(TreatStreakPopup.TREAT_STREAK_FIRST_OPEN_KEY);
        ConstStoredPrefs.ResetKey(DontWakeTumboPopup.FirstOpenKey);
        ConstStoredPrefs.ResetKey(DigMiniGamePopup.FirstOpenKey);
    }

    /// <summary>
    /// Comparing a null date gives false, so a missing date shows "Now", just like one that has
    /// passed.
    /// </summary>
    static string DateOrNow(DateTime? date) => date > Clock.UtcNow ? $"{date:u}" : "Now";
}
