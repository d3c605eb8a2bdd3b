using Vexo.App;
using Vexo.Services;

namespace Feature.RainbowWheel;

public sealed class RainbowWheelLoginData
{
    public bool isAvailable { get; set; }
}

public class RainbowWheelData : ConvertableObject
{
    public int amountOfSpins { get; set; }
    public int amountOfUpgradeSpins { get; set; }
    public bool isUpgradeWheel { get; set; }

    /// <summary>One list for each wedge, which shows the first of it.</summary>
    public List<List<Message>> availablePrizesData { get; set; } = [];
    public List<int> multipliers { get; set; } = [];
    public int wheelId { get; set; }

    /// <summary>The product that buys the premium wheel, while that is on offer.</summary>
    public string? price { get; set; }
    public double priceUSD { get; set; }
    public int amountOfOfferedSpins { get; set; }
    public bool getNewWheel { get; set; }
}

/// <summary>The wheel as it stands after a spin, and how the spin went.</summary>
public sealed class RainbowSpinData : RainbowWheelData
{
    public int winningIndex { get; set; }
    public int multiplierIndex { get; set; }
    public List<Message> readMessagesResult { get; set; } = [];
}

/// <summary>The wheel as the server last told of it. Every answer replaces all of it.</summary>
public sealed class RainbowWheelModel
{
    RainbowWheelData _data = new();

    public static event Action? OnDataUpdateEvent;

    public RainbowWheelData GetRainbowWheelData() => _data;

    public void SetData(RainbowWheelData data)
    {
        _data = data;
        Guarded.Each(OnDataUpdateEvent);
    }

    public List<List<Message>> GetPrizes() => _data.availablePrizesData;

    public List<int> GetMultipliers() => _data.multipliers;

    public bool IsRegularWheel() => !_data.isUpgradeWheel;

    public bool IsOnOffer() => !string.IsNullOrEmpty(_data.price);

    public int GetCurrentAmountOfSpins() => IsRegularWheel() ? _data.amountOfSpins : _data.amountOfUpgradeSpins;

    public int GetPremiumAmountOfSpins() => _data.amountOfUpgradeSpins;
}
