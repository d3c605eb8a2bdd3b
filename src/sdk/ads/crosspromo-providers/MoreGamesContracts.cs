/*
 * Adds a further kind of advert, with its own result and controller types, to the general advert
 * contracts.
 */
using Pelagon.Advertisements;

namespace Pelagon.CrossPromo.AdvertisementsProvider;

[AdUnitName("CrossPromoMoreGames")]
public interface IMoreGamesAdResult : IAdResult;

public sealed class MoreGamesResult(string? placement) : AdResultBase(placement), IMoreGamesAdResult;

public interface ICrossPromoMoreGamesController : IAdUnitController<IMoreGamesAdResult>;

public static class MoreGamesAdvertisementServiceExtensions
{
    /// <summary>
    /// Returns null if no controller is registered for this kind or if it doesn't implement
    /// ICrossPromoMoreGamesController.
    /// </summary>
    public static ICrossPromoMoreGamesController? GetCrossPromoMoreGamesController(this IAdvertisementsService service) =>
        service.GetAdUnitController<IMoreGamesAdResult>() as ICrossPromoMoreGamesController;
}
