using static Vexo.Play.MatchData;

namespace Vexo.Services.Tutorial;

public class TutorialDataToServer
{
    public string name { get; set; } = "";
    public int stage { get; set; }
}

public sealed class TutorialData : TutorialDataToServer
{
    public int maxStages { get; set; }
}

public sealed class TutorialClientData;

/// <summary>The cells that the player can use in one step of the tutorial.</summary>
public sealed class EnabledSlotsByStage
{
    public int stage { get; set; }
    public List<Position> enabledSlots { get; set; } = [];
}
