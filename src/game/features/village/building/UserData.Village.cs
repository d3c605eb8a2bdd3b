namespace Vexo.App;

public sealed partial class UserData
{
    /// <summary>
    /// True if the last island's chest has been paid. Other islands need no such flag: after their chest the player moves on to the next
    /// island.
    /// </summary>
    public bool isLastIslandFinished { get; set; }
}
