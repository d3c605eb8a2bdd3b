using Vexo.Play;
using Vexo.UI;

namespace Vexo.App;

/// <summary>Tells the player of a raid on their village as it happens.</summary>
public sealed class NewsFeedService : SingletonObject<NewsFeedService>
{
    public enum NewsFeedItemType { None = -1, Attacked, Shielded, Stolen }

    /// <summary>What another player did; the rest of the record is that player. In a push the winnings are the receiver's.</summary>
    public sealed class NewsFeedMessage : InGameMessagesService.InGameMessageBase
    {
        public NewsFeedItemType type { get; set; }
        public long vexoCoinsDelta { get; set; }
        public DateTime nowDate { get; set; }
        public int buildingIndex { get; set; }
        public string? uniqueId { get; set; }

        /// <summary>Keys are read in any case: without a place of its own, this one would be stored as the player's totals.</summary>
        public MatchData.Winnings? Winnings { get; set; }
        public bool isRandomTarget { get; set; }
    }

    protected override void Initialize() => SocketProvider.Listen<NewsFeedMessage>(SocketDelegateEnum.ADD_HISTORY_ITEM, OnRaided);

    void OnRaided(NewsFeedMessage news)
    {
        VexoEventSystem.DataEvents.NewsFeedMessagesUpdate.Invoke();
        InGameMessagesService.Instance.AddInGameMessage(news);
        if (news.winnings is { shields: { } shields, shieldsUpdateCount: { } updateCount })
            new UpdateShieldsCommand().WithTotalShieldsAmount(shields, updateCount).Execute();
    }
}
