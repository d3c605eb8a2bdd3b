using Feature.Location;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Puts the player on this island, with these coins and the buildings at these levels.</summary>
    public static Action<PlayerState> OnIsland(int island, long coins, params int[] levels) => player =>
    {
        player.Level = island;
        player.Coins.Set(coins);
        player.State<VillageState>().Buildings = [.. levels.Select(level => new Building { Level = level, BestLevel = level })];
    };

    /// <summary>Opens the village by the button on the board, and waits until its build panel is ready.</summary>
    public void OpenVillage()
    {
        UntilBoard();
        Until(LocationController.Instance.IsCurrentLocationDownloaded);
        Tap("location/village");
        Until(() => Shown("build0")?.Get<CanvasGroup>()!.Alpha == 1, what: "the build panel is filled");
    }

    /// <summary>
    /// Opens the village, builds the last level of the last building, and collects the chest. Everything else must be built already.
    /// </summary>
    public void FinishIsland()
    {
        OpenVillage();
        Tap("build4/upgrade");
        Pass(2);
        Tap("continue");
        ShowsPopup(PopupsNames.CHEST_OPENING_EXPERIENCE_POPUP);
        Pass(4);
        Tap("chest/collect");
    }

    public void LeaveVillage()
    {
        Tap("view/island/" + Find("zoom").Transform.Parent!.Name.Replace("(Clone)", "") + "/panel/close");
        UntilGone("island/view", seconds: 1);
        UntilBoard();
    }
}
