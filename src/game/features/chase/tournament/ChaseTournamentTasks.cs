/*
 * Turns the server's task lists into rows on the screen. InitTaskCategories gives each list to the
 * panel at the same position, InitMission creates one row for each task, and InitSubMission fills
 * the row with text, points and the currency icon.
 */
using Vexo.App;
using Vexo.Assets;

namespace Feature.ChaseTournament;

/// <summary>Shows the tasks in panels, one panel for each list that the server sends.</summary>
public sealed class ChaseTournamentTasks : Component
{
    List<ChaseTournamentMission> _panels = [];

    public void InitTaskCategories(ChaseTournamentResponse tournament, string owner)
    {
        // Zip would silently stop at the shorter side, so the counts are compared first. If they
        // differ, or the lists are missing, no panel is filled.
        if (tournament.tasksCategories is not { } lists || lists.Count != _panels.Count)
        {
            VexoLog.LogError($"{owner} - The tasks panel amount is different from the amount of data from the server");
            return;
        }

        foreach (var (panel, tasks) in _panels.Zip(lists))
            panel.InitMission(tasks);
    }
}

public sealed class ChaseTournamentMission : Component
{
    Transform _subMissionContainer = null!;
    SubMission _subMissionPrefab = null!;

    public void InitMission(List<ChaseTournamentTask> tasks)
    {
        // Rows are added to what the container already holds, so call this once for each panel.
        foreach (var task in tasks)
            _subMissionPrefab.Instantiate(_subMissionContainer).InitSubMission(new SubMissionData(task.text ?? "", task.pointsReward));
    }
}

public sealed record SubMissionData(string missionTitle, int missionValue);

public sealed class SubMission : Component
{
    Label _subMissionTitle = null!;
    Label _valueText = null!;
    Image _missionImage = null!;

    public void InitSubMission(SubMissionData data)
    {
        _subMissionTitle.Text = data.missionTitle;
        _valueText.Text = $"+{data.missionValue}";
        _missionImage.Dress(ChaseTournamentService.Data.Art.SmallCurrencyIcon);
    }
}
