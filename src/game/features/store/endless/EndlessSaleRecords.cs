using Vexo.App;
using Vexo.Services;

namespace Feature.Sales;

/// <summary>A running endless sale, from the list that the server sends at the login.</summary>
public sealed class EndlessSaleData
{
    public string id { get; set; } = "";
    public DateTime endDate { get; set; }
}

public sealed class EndlessSaleClientData
{
    public string? backgroundImageURL { get; set; }
    public string? headlineTitleImageURL { get; set; }
    public string? instructionsText { get; set; }
    public string? offerColor { get; set; }
}

/// <summary>One stage of an endless sale.</summary>
public sealed class UserStagesForUI : SaleData
{
    public int stageIndex { get; set; }
    public EndlessSaleClientData? clientData { get; set; }
}

public class SaleResponseData : ConvertableObject
{
    /// <summary>The current stage, followed by the next ones. Empty if the player has taken all stages.</summary>
    public List<UserStagesForUI> userStagesForUI { get; set; } = [];
}

public sealed class EndlessSalePurchaseResponse : SaleResponseData
{
    public string endlessSaleId { get; set; } = "";
    public string? pathId { get; set; }
    public DateTime endDate { get; set; }
    public EndlessSaleClientData? clientData { get; set; }
}

public sealed class EndlessSaleCollectResponse : SaleResponseData
{
    public string? endlessSaleId { get; set; }
    public string? pathId { get; set; }
    public DateTime endDate { get; set; }
    public List<Message>? readMessagesResult { get; set; }
    public bool isSuccess { get; set; }
}

sealed class EndlessSaleCollectRequest : EndlessSaleDataRequest;

class EndlessSaleDataRequest : ConvertableObject
{
    public string? endlessSalesId { get; init; }
}
