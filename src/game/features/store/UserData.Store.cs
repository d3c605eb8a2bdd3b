using Feature.RainbowWheel;
using Feature.Sales;

namespace Vexo.App;

public sealed partial class LoginCompletedData
{
    public IAPManager? IAPManager { get; set; }
}

public sealed partial class UserData
{
    public bool isAvailableFreePrize { get; set; }

    /// <summary>When the next free gift comes. Null if the player can collect one now.</summary>
    public DateTime? availableFreePrizeCollectAgainDate { get; set; }
    public List<EndlessSaleData> endlessSales { get; set; } = [];
    public RainbowWheelLoginData? rainbowWheelLoginData { get; set; }
}
