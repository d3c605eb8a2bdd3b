using Vexo.Play;
using Vexo.UI;

namespace Vexo.App;

/// <summary>Tells the player when another player raids their village.</summary>
public sealed class NewsFeedService : SingletonObject<NewsFeedService>
{
    public enum NewsFeedItemType { None = -1, Attacked, Shielded, Stolen }

    /// <summary>
    /// A raid by another player. The inherited members describe that player, with one exception: in the message that the server sends right
    /// after the raid, the inherited <c>winnings</c> hold the shields of the player who was raided.
    /// </summary>
    public sealed class NewsFeedMessage : InGameMessagesService.InGameMessageBase
    {
        public NewsFeedItemType type { get; set; }
        public long vexoCoinsDelta { get; set; }
        public DateTime nowDate { get; set; }
        public int buildingIndex { get; set; }
        public string? uniqueId { get; set; }

        /// <summary>
        /// The JSON has the keys "winnings" and "Winnings". If the second had no member of its own, the JSON reader would write its value
        /// into the inherited <c>winnings</c>, which differs only in case.
        /// </summary>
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
