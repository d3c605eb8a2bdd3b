using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.TreatStreak;

/// <summary>Shows the treat of one day.</summary>
public sealed class DailyProgressionPickup : Component
{
    const string COLLECT_ANIMATION_NAME = "DailyProgressionPickup_Collect";
    const string REVEAL_ANIMATION_NAME = "DailyProgressionPickup_Reveal";

    Animator _animator = null!;
    RewardContainer _prize = null!;
    Label _dayNumber = null!;
    SceneObject _rareCrown = null!;

    public void InitPickUp(TreatStreakPickUpData data)
    {
        _dayNumber.Text = $"{data.dayNumber}";
        _rareCrown.SetActive(data.isRare);
        if (data.status != PickupStatus.Open)
            _animator.SetTrigger(data.status.ToString());
        else if (data.pickupPrize != null)
            _prize.SetReward(data.pickupPrize);
        else
            VexoLog.LogError($"DailyProgressionPickup: The pickup prize is null on the daily pickup prize for day index {data.dayNumber}");
    }

    public void RevealPickup(Action callback)
    {
        _animator.SetTrigger("Reveal");
        Jobs.After(_animator.GetAnimationDuration(REVEAL_ANIMATION_NAME), callback, Object);
    }

    /// <summary>Plays the collect animation and returns its length in seconds.</summary>
    public float CollectPickup()
    {
        _animator.SetTrigger("Collect");
        return _animator.GetAnimationDuration(COLLECT_ANIMATION_NAME);
    }

    public void SetPickUpCollected() => _animator.SetTrigger("Collected");
}

/// <summary>
/// Shows the player's popsicles in their stand, and the number of popsicles that don't fit into it. A popsicle saves the streak on a missed
/// day.
/// </summary>
public sealed class PopsiclesBase : Component
{
    const string START = "Start";

    List<Animator> _popsiclesObjects = [];
    Label _surplusText = null!;

    public void SetPopsicles(int amount)
    {
        foreach (var popsicle in _popsiclesObjects.Take(amount))
            popsicle.SetTrigger(START);
        if (amount > _popsiclesObjects.Count)
            _surplusText.Text = $"+{amount - _popsiclesObjects.Count}";
    }
}
