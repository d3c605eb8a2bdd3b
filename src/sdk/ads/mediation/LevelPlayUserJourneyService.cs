using Pelagon.Attribution;

namespace Pelagon.Advertisements.UserJourney.LevelPlay;

/// <summary>Each platform brings one class of this kind.</summary>
public abstract class LevelPlayUserJourneyService : CoreService, IUserJourneyService
{
    protected bool levelPlayStarted;

    public string UserId { get; private set; } = "";

    public virtual void ChangeUserId(string userId) => UserId = userId;

    /// <summary>Just before the network starts. Without an id of his own, the player goes by the attribution's.</summary>
    public virtual void StartUserJourney(string appKey)
    {
        if (string.IsNullOrEmpty(UserId))
            UserId = Core.GetService<IAttributionService>()?.UniqueDeviceId ?? "";
        levelPlayStarted = true;
    }

    protected override void Initialize() { }

    protected override void Deinitialize() { }
}
