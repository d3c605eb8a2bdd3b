using Pelagon.Attribution;

namespace Pelagon.Advertisements.UserJourney.LevelPlay;

public abstract class LevelPlayUserJourneyService : CoreService, IUserJourneyService
{
    protected bool levelPlayStarted;

    public string UserId { get; private set; } = "";

    public virtual void ChangeUserId(string userId) => UserId = userId;

    /// <summary>
    /// Called just before the advert network starts. If no user id has been set, the device id of the attribution service is used.
    /// </summary>
    public virtual void StartUserJourney(string appKey)
    {
        if (string.IsNullOrEmpty(UserId))
            UserId = Core.GetService<IAttributionService>()?.UniqueDeviceId ?? "";
        levelPlayStarted = true;
    }

    protected override void Initialize() { }

    protected override void Deinitialize() { }
}
