/*
 * Adds tutorial progress to the user data, with the board cells usable in each step.
 */
using Vexo.Services.Tutorial;

namespace Vexo.App;

public sealed partial class UserData
{
    public TutorialData[] tutorialForUI { get; set; } = [];
    public TutorialClientData? tutorialClientData { get; set; }
    public List<EnabledSlotsByStage> enabledSlotsByStage { get; set; } = [];
}
