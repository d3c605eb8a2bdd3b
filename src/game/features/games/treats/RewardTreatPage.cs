using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.TreatStreak;

/// <summary>A page of the calendar, for a day that brings larger prizes besides its daily treat.</summary>
public sealed class RewardTreatPage : Component
{
    const string COLLECT_ANIMATION_NAME = "TreatPage_Collect";

    Animator _animator = null!;
    Label _dayText = null!;
    RewardContainer[] _prizes = [];

    public enum RewardTreatPageStatus { Locked, Ready, Collected }

    public void InitTreatPage(RewardTreatPageData data)
    {
        _dayText.Text = $"Day {data.dayNumber + 1}";
        _animator.SetTrigger(data.status == RewardTreatPageStatus.Ready ? "GetReady" : data.status.ToString());
        if (data.availiblePrizes.Count == 0)
            VexoLog.LogError("SingleRewardTreatPage - There is no available prize in the data");
        foreach (var (place, prize) in _prizes.Zip(data.availiblePrizes))
            place.SetReward(prize);
    }

    public void SetReady() => _animator.SetTrigger("Ready");

    /// <summary>Plays the collect animation and returns its length in seconds.</summary>
    public float SetCollect()
    {
        _animator.SetTrigger("Collect");
        return _animator.GetAnimationDuration(COLLECT_ANIMATION_NAME);
    }
}
