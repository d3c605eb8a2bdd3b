using Vexo.App;

namespace Vexo.Services.Tutorial;

/// <summary>
/// Tells the server that the player has finished a step, or the whole tutorial. Steps that end when the player makes a move or pays for a
/// building don't need this command, because the request for the move or the building reports them.
/// </summary>
public sealed class AdvanceTutorialStepCommand : HttpCommand
{
    const string _commandName = nameof(AdvanceTutorialStepCommand);

    string? _tutorialType;
    string _httpCommand = HttpAPICommands.UPDATE_TUTORIAL;
    int _tutorialStep;
    Action? _onResponseCallback;

    public AdvanceTutorialStepCommand WithTutorialType(string name) => this.With(() => _tutorialType = name);

    public AdvanceTutorialStepCommand WithTutorialStep(int step) => this.With(() => _tutorialStep = step);

    public AdvanceTutorialStepCommand WithResponseCallback(Action? callback) => this.With(() => _onResponseCallback = callback);

    public AdvanceTutorialStepCommand EndTutorial() => this.With(() => _httpCommand = HttpAPICommands.END_TUTORIAL);

    protected override void InternalExecute()
    {
        if (string.IsNullOrEmpty(_tutorialType))
        {
            VexoLog.LogError($"{_commandName}: Must provide _tutorialType!");
            return;
        }

        var request = new UpdateTutorialData { updateTutorial = [new() { name = _tutorialType, stage = _tutorialStep }] };
        HttpProvider.PostData<UpdateTutorialResponse>(_httpCommand, request, canBeSendTwice: true).OnResultReceived(OnResult).Send();
    }

    void OnResult(UpdateTutorialResponse? answer, HttpAPIError? error)
    {
        if (answer is { error: null or "", isSuccess: true })
        {
            _onResponseCallback?.Invoke();
            return;
        }

        VexoLog.LogError((error?.ToString() ?? answer?.error) is { Length: > 0 } reason
            ? $"{_commandName}: Error, ex -> {reason}"
            : $"{_commandName}: Response returned with isSuccess = FALSE!");
        HandleFailedResponse();
    }

    public sealed class UpdateTutorialData : ConvertableObject
    {
        public TutorialDataToServer[] updateTutorial { get; set; } = [];
    }

    public sealed class UpdateTutorialResponse : ConvertableObject
    {
        public bool isSuccess { get; set; }
    }
}
