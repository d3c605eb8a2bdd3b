namespace Vexo.App;

/// <summary>
/// Why the server has refused a request. Only reasons that the game handles in a special way have a code; all others are Other.
/// </summary>
public enum RefusalCode { Other, InvalidName, UnknownSender, SaleIsOver, NoSpinLeft }

sealed class RefusalAnswer
{
    public RefusalCode code { get; set; }
}
