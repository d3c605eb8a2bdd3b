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

    /// <summary>The prizes of each wedge. The wedge shows the first one.</summary>
    public List<List<Message>> availablePrizesData { get; set; } = [];
    public List<int> multipliers { get; set; } = [];
    public int wheelId { get; set; }

    /// <summary>The id of the product that the player buys to get premium spins. Only set while they are offered.</summary>
    public string? price { get; set; }
    public double priceUSD { get; set; }
    public int amountOfOfferedSpins { get; set; }
    public bool getNewWheel { get; set; }
}

/// <summary>The wheel after a spin, and what the spin has won.</summary>
public sealed class RainbowSpinData : RainbowWheelData
{
    public int winningIndex { get; set; }
    public int multiplierIndex { get; set; }
    public List<Message> readMessagesResult { get; set; } = [];
}

/// <summary>Keeps the wheel's data from the server. Every answer replaces all of it.</summary>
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
