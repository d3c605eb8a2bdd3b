using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.UI;

/// <summary>Shows the icon and the amount of one reward.</summary>
public sealed class RewardContainer : Component
{
    Label _rewardText = null!;
    Image _rewardImage = null!;
    AvailablePrizes _giftType;

    /// <summary>Creates one entry for each message, or none if the template is missing.</summary>
    public static List<RewardContainer> ShowAll(IEnumerable<Message> messages, Transform parent)
    {
        List<RewardContainer> entries = [];
        if (Utils.GetGenericRewardContainer().Get<RewardContainer>() is not { } template)
            return entries;

        foreach (var message in messages)
        {
            var entry = template.Instantiate(parent);
            entries.Add(entry);
            entry.Name += $" ({entries.Count})";
            entry.SetReward(message);
        }

        return entries;
    }

    /// <summary>Sends each prize to its counter, from the first entry that shows a prize of the same type.</summary>
    public static void CollectAll(IEnumerable<Message> messages, List<RewardContainer> entries)
    {
        foreach (var message in messages)
            PrizeMessageService.Instance.Collect(message, entries.Find(entry => entry._giftType == message.giftType)?.GetIconTransform());
    }

    public void SetReward(Message message)
    {
        _giftType = message.giftType;
        SetReward(AvailablePrizesUtils.GetAvailablePrizeSprite(message), AvailablePrizesUtils.GetAvailablePrizeText(message));
    }

    public void SetReward(Sprite? sprite, string? text)
    {
        _rewardImage.Sprite = sprite;
        _rewardText.Text = text ?? "";
    }

    /// <summary>Shows the prize. If there is none, the whole object is hidden.</summary>
    public void SetPrize(Message? prize)
    {
        Object.SetActive(prize != null);
        if (prize != null)
            SetReward(prize);
    }

    public AvailablePrizes GetGiftType() => _giftType;

    public Transform GetIconTransform() => _rewardImage.Transform;
}
