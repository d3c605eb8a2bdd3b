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

    /// <summary>None while the free gift can be had.</summary>
    public DateTime? availableFreePrizeCollectAgainDate { get; set; }
    public List<EndlessSaleData> endlessSales { get; set; } = [];
    public RainbowWheelLoginData? rainbowWheelLoginData { get; set; }
}
