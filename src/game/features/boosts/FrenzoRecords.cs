using Vexo.App;

namespace Feature.FrenzoFeatures;

public enum FrenzoType { WinFrenzo, CoinsFrenzo, BuildFrenzo }

public class FrenzoDataObject : ConvertableObject
{
    public DateTime endDate { get; set; }
    public int eventCounter { get; set; }

    /// <summary>True while the boost's intro is still to be shown.</summary>
    public bool? isNowActivated { get; set; }
}

public sealed class BuildFrenzoDataObject : FrenzoDataObject
{
    public int? buildingPercentageDiscount { get; set; }
}

public sealed class CoinFrenzoDataObject : FrenzoDataObject
{
    /// <summary>The multiplier, whatever its name says.</summary>
    public int coinMultiplierDiscount { get; set; } = 2;
}
