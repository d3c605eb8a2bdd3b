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
    public static event Action? OnDataUpdateEvent;

    public RainbowWheelData Data { get; private set; } = new();

    public void SetData(RainbowWheelData data)
    {
        Data = data;
        Guarded.Each(OnDataUpdateEvent);
    }

    public bool IsRegularWheel() => !Data.isUpgradeWheel;

    public bool IsOnOffer() => !string.IsNullOrEmpty(Data.price);

    public int GetCurrentAmountOfSpins() => IsRegularWheel() ? Data.amountOfSpins : Data.amountOfUpgradeSpins;

    public int GetPremiumAmountOfSpins() => Data.amountOfUpgradeSpins;
}
