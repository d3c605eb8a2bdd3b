/*
 * Adds the missions bar's challenge data, which may be null, to `UserData`.
 */
using Feature.GameplayMissionsBar;

namespace Vexo.App;

public sealed partial class UserData
{
    public GameplayMissionsBarDataObjects.BarChallengesData? barChallengesData { get; set; }
}
