using Feature.Location;
using Vexo.UI;
using Zentro;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    public RaidView? Raid => PopupManager.Instance.CurrentPopup as RaidView;

    public IEnumerable<string> Music => Audio.Sounding.Where(sound => sound.Loops).Select(sound => Path.GetFileName(sound.Name));

    /// <summary>
    /// Makes a move that bursts a card pack, and doesn't wait for what follows. <see cref="Boards"/> lists the packs' letters.
    /// </summary>
    public void WinPack(char pack, int amount = 1)
    {
        var rows = Boards.Draw($"{pack}.r", "rr.");
        rows[1][0] += amount - 1;
        SetBoard(rows);
        Swap(new int2(2, 1), new int2(2, 0));
    }

    /// <summary>Taps the button as soon as it can be pressed and the animation of the journey to the raid's target is over.</summary>
    public void TapWhenReady(string name)
    {
        Until(() => Shown(name)?.Get<VexoButton>()?.IsInteractable == true && Shown("journey") == null, what: $"\"{name}\" can be pressed");
        Pass(0.45f);
        Tap(name);
    }

    public void Shoot(int building) => TapWhenReady($"building{building}/marker/AttackTarget/target");

    /// <summary>Waits until the summary has counted the coins, closes it, and returns the total that it showed.</summary>
    public long CollectRaid()
    {
        Shows("summary");
        Pass(3.1f);
        var total = NumberIn("total/amount");
        TapWhenReady("summary/panel/collect");
        UntilGone("summary");
        return total;
    }
}
