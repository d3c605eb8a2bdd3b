namespace Vexo.App;

public sealed partial class UserData
{
    /// <summary>
    /// True if the player has got the last island's chest. Other islands need no such flag: after their chest the player moves on to the
    /// next island.
    /// </summary>
    public bool isLastIslandFinished { get; set; }
}
