/*
 * Lets users of the advertisements service fetch its more-games controller by result type, with
 * null if the controller has a different type.
 */
using Pelagon.Advertisements;

namespace Pelagon.CrossPromo.AdvertisementsProvider;

public interface IMoreGamesAdResult : IAdResult;

public interface ICrossPromoMoreGamesController : IAdUnitController<IMoreGamesAdResult>;

public static class MoreGamesAdvertisementServiceExtensions
{
    public static ICrossPromoMoreGamesController? GetCrossPromoMoreGamesController(this IAdvertisementsService service) =>
        service.GetAdUnitController<IMoreGamesAdResult>() as ICrossPromoMoreGamesController;
}
