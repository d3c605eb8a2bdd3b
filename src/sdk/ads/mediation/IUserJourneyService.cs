namespace Pelagon.Advertisements.UserJourney;

/// <summary>Reports the player's user id to the service that monitors the quality of adverts.</summary>
[ServiceIdentifyingType]
public interface IUserJourneyService : ICoreService
{
    string UserId { get; }

    void ChangeUserId(string userId);
}
