/*
 * Holds the boosts that FrenzoService gives its handlers after a login; null means off.
 */
using Feature.FrenzoFeatures;

namespace Vexo.App;

public sealed partial class UserData
{
    public FrenzoDataObject? winFrenzo { get; set; }
    public BuildFrenzoDataObject? buildFrenzo { get; set; }
    public CoinFrenzoDataObject? coinFrenzo { get; set; }
}
