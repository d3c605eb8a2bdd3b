/*
 * Adds the chase features' login data; chaseChallengesData decides whether the challenges are
 * available.
 */
using Feature.ChaseChallenges;
using Feature.ChaseTournament;

namespace Vexo.App;

public sealed partial class UserData
{
    public ChaseChallengesLoginData? chaseChallengesData { get; set; }
    public ChaseLoginData? chaseLoginData { get; set; }
}
