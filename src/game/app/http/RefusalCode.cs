namespace Vexo.App;

/// <summary>Which of its refusals the server means. Only those that change how the game goes on have a number of their own.</summary>
public enum RefusalCode { Other, InvalidName, UnknownSender, SaleIsOver, NoSpinLeft }

/// <summary>What a refusal holds, whichever record was awaited in its place.</summary>
sealed class RefusalAnswer
{
    public RefusalCode code { get; set; }
}
