using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>
    /// Gives the player an album with these cards; an ID that is listed twice stands for two copies. Card 3 of collection 2 has the ID 203.
    /// </summary>
    public static Action<PlayerState> WithCards(params int[] ids) => player =>
        (player.Level, player.State<AlbumState>().Copies) = (3, ids.CountBy(id => id).ToDictionary());

    /// <summary>Watches how the next deck of cards is opened, and returns the names of the cards that were celebrated as new.</summary>
    public List<string> WatchDeck()
    {
        const string popup = PopupsNames.COLLECT_CARD_DECK_EXPERIENCE_POPUP;
        ShowsPopup(popup);
        var (deck, celebrated) = (PopupManager.Instance.CurrentPopup!, new List<string>());
        Until(() =>
        {
            if (Shown("holder/card/name")?.Get<Label>()!.Text is { } name && !celebrated.Contains(name))
                celebrated.Add(name);
            return deck.Get<Animator>()!.StateName == "Dealt";
        });
        Pass(0.3f);
        return celebrated;
    }

    public void CollectDeck()
    {
        var deck = PopupManager.Instance.CurrentPopup!;
        Tap($"{deck.popupName}/panel/collect");
        Until(() => deck.IsDestroyed, seconds: 1);
    }

    /// <summary>Opens the album by its button, and closes the explanation that appears the first time.</summary>
    public void OpenAlbum()
    {
        UntilBoard();
        Tap("features/album");
        ShowsPopup(PopupsNames.COLLECTIONS_ALBUM_POPUP);
        if (Shown("information") == null)
            return;

        Tap("information/panel/close");
        Pass(0.3f);
    }
}
