using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>The numbers that the counters show to the player.</summary>
    public (long Coins, long Moves, long Shields, long Stars) Counters => (
        NumberIn("coins/label"),
        NumberIn("moves/amount") + (Shown("overflow") == null ? 0 : NumberIn("overflow/label")),
        Find("shields").GetAllInChildren<Image>().Count(image => image is { Object: { Name: "full", ActiveInHierarchy: true }, Alpha: 1 }),
        NumberIn("stars/label"));

    public void Hold(string name, float seconds)
    {
        Press(PixelOf(Find(name)));
        Pass(seconds);
        Release();
    }

    /// <summary>Waits until all prizes have flown to their counters, and checks that the counters show the server's totals.</summary>
    public void AssertCountersAgree()
    {
        Until(() => !PopupManager.IsAnyPopupInQueue());
        Pass(3);
        var player = Server.ReadPlayer();
        Assert.Equal((player.Coins.Total, player.Moves.Total, player.Shields.Total, player.Stars), Counters);
    }

    /// <summary>Lets the next move earn a word of praise before its chips burst, and the highest praise afterwards.</summary>
    public void PraiseNextMove() => Network.Next("match_three_game/move", Faults.Replaced(
        ("\"preComboFeedbackId\":0", "\"preComboFeedbackId\":1"), ("\"postComboFeedbackId\":0", "\"postComboFeedbackId\":4")));

    long NumberIn(string name) => long.Parse(TextOf(name).Split('/')[0].Replace(",", ""));
}
