using Pelagon.Advertisements.UserJourney.LevelPlay;
using Pelagon.Attribution;

namespace Pelagon.StandIns;

/// <summary>Stands in for the service that watches the adverts' quality: a line in the log, if the player agrees.</summary>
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
