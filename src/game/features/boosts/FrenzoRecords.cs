using Vexo.App;

namespace Feature.FrenzoFeatures;

public enum FrenzoType { WinFrenzo, CoinsFrenzo, BuildFrenzo }

public class FrenzoDataObject : ConvertableObject
{
    public DateTime endDate { get; set; }
    public int eventCounter { get; set; }

    /// <summary>True if the popup that explains this frenzo, a timed boost, must still be shown.</summary>
    public bool? isNowActivated { get; set; }
}

public sealed class BuildFrenzoDataObject : FrenzoDataObject
{
    public int? buildingPercentageDiscount { get; set; }
}

public sealed class CoinFrenzoDataObject : FrenzoDataObject
{
    /// <summary>The number by which coins are multiplied. In spite of its name, it is no discount.</summary>
    public int coinMultiplierDiscount { get; set; } = 2;
}
