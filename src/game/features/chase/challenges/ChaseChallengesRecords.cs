/*
 * Describes the challenges in two forms: the short login record, whose flag says whether the event
 * is active, and the full data with the tasks, which comes by request or socket.
 */
using Vexo.App;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;

namespace Feature.ChaseChallenges;

public sealed class ChaseChallengesLoginData
{
    public bool isActiveChaseChallenge { get; set; }
    public int eventDesignId { get; set; }
    public ClientData? clientData { get; set; }
}

public sealed class ChaseChallengesData : ConvertableObject
{
    public List<ChaseChallengesTask>? tasksList { get; set; }
    /// <summary>
    /// Drives the service's event timer; only a future date starts or moves it.
    /// </summary>
    public DateTime endDate { get; set; }
    public int eventCounter { get; set; }
    public int groupId { get; set; }
    public int completedTask { get; set; }
    public bool completedAll { get; set; }
    public bool collectedAll { get; set; }
    public bool isActiveChaseChallenge { get; set; }
    public bool isChaseChallenges { get; set; }
    public long endTime { get; set; }
    public int eventDesignId { get; set; }
    public ClientData? clientData { get; set; }
}

public sealed class ChaseChallengesTask : ExtendedTask;
