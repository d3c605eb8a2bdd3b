/*
 * Fetches a tournament's pictures from the addresses in its design and offers them as read-only
 * properties. Since the pictures arrive later, readers must be ready for null.
 */
using Vexo.Assets;

namespace Feature.ChaseTournament;

/// <summary>The pictures of the current tournament. Each one is null until it has been downloaded.</summary>
public sealed class ChaseTournamentArt
{
    public Sprite? SideButtonIcon { get; private set; }
    public Sprite? SmallCurrencyIcon { get; private set; }
    public Sprite? BigCurrencyIcon { get; private set; }
    public Sprite? Background { get; private set; }
    public Sprite? SmallGiftClose { get; private set; }
    public Sprite? SmallGiftOpen { get; private set; }
    public Sprite? BigGiftClose { get; private set; }
    public Sprite? BigGiftOpen { get; private set; }

    /// <summary>
    /// Pairs each address with a setter that stores the sprite, so a new picture needs a property
    /// and a pair here. A property keeps its previous value until its setter runs, also when
    /// Download is called again for another design.
    /// </summary>
    public void Download(EventDesignData design, Action onFinished) => EventArt.Download(
        [
            (design.sideButtonIconUrl, sprite => SideButtonIcon = sprite),
            (design.smallCurrencyIconUrl, sprite => SmallCurrencyIcon = sprite),
            (design.bigCurrencyIconUrl, sprite => BigCurrencyIcon = sprite),
            (design.backgroundImageUrl, sprite => Background = sprite),
            (design.smallGiftCloseIconUrl, sprite => SmallGiftClose = sprite),
            (design.smallGiftOpenIconUrl, sprite => SmallGiftOpen = sprite),
            (design.bigGiftCloseIconUrl, sprite => BigGiftClose = sprite),
            (design.bigGiftOpenIconUrl, sprite => BigGiftOpen = sprite),
        ],
        onFinished);
}
