namespace Vexo.App;

public sealed partial class UserData
{
    /// <summary>The last island's chest has been paid. Any other island gives way to the next one instead.</summary>
    public bool isLastIslandFinished { get; set; }
}
