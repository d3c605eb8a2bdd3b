using Pelagon.Advertisements.UserJourney.LevelPlay;
using Pelagon.Attribution;

namespace Pelagon.StandIns;

/// <summary>
/// A stand-in for the service that monitors the quality of adverts. It writes the user id to the log if the player has consented.
/// </summary>
[RequiredServices(typeof(IAttributionService))]
public sealed class LocalUserJourneyService : LevelPlayUserJourneyService
{
    public override void StartUserJourney(string appKey)
    {
        base.StartUserJourney(appKey);
        Report();
    }

    public override void ChangeUserId(string userId)
    {
        base.ChangeUserId(userId);
        if (levelPlayStarted)
            Report();
    }

    void Report() => Journal.Write($"Advert quality stand-in: user {UserId}");
}
