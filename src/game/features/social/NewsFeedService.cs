using Vexo.UI;

namespace Vexo.App;

public static class NewsFeedService
{
    public enum NewsFeedType { None = -1, Attacked, Shielded, Stolen }

    /// <summary>What another player did; the rest of the record is that player.</summary>
    public sealed class NewsFeedMessage : InGameMessagesService.InGameMessageBase
    {
        public NewsFeedType type { get; set; }
        public long vexoCoinsDelta { get; set; }
    }
}
