/*
 * Carries the decks and unpaid collection ids that CollectionsAlbumService picks up after login.
 */
using Feature.CollectionsAlbum;

namespace Vexo.App;

public sealed partial class UserData
{
    public List<CardDeck>? pendingEnvelopes { get; set; }
    public List<int>? unpaidCollectionsIds { get; set; }
}
