namespace Pelagon.Advertisements.UserJourney;

/// <summary>Tells the service that watches the adverts' quality who is playing.</summary>
[ServiceIdentifyingType]
public interface IUserJourneyService : ICoreService
{
    string UserId { get; }

    void ChangeUserId(string userId);
}
