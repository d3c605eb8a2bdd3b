namespace Pelagon.Advertisements.UserJourney;

/// <summary>Tells the service that monitors the quality of adverts which user is playing.</summary>
[ServiceIdentifyingType]
public interface IUserJourneyService : ICoreService
{
    string UserId { get; }

    void ChangeUserId(string userId);
}
