/*
 * Posts the chosen building's index and the player's level to the server, and hands the answer to
 * the response callback. The With methods must run before Execute, because InternalExecute reads
 * the fields they set.
 */
using Vexo.App;

namespace Feature.Location;

/// <summary>
/// Asks the server to build or repair one building. Does nothing, and calls no callback, while an earlier request is unanswered.
/// </summary>
public sealed class BuildStructureCommand : HttpCommand
{
    const string _commandName = nameof(BuildStructureCommand);

    /// <summary>
    /// -1 means not set, since 0 is the index of the first building.
    /// </summary>
    int _structureIndex = -1;
    Action<LocationBuildResponseData>? _onResponseCallback;

    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public override string RefusalText => "Error 'HandleResponse!. ex -> ";

    public override bool TellsRefusal => true;

    public BuildStructureCommand WithStructureIndex(int structureIndex) => this.With(() => _structureIndex = structureIndex);

    public BuildStructureCommand WithResponseCallback(Action<LocationBuildResponseData>? callback) =>
        this.With(() => _onResponseCallback = callback);

    protected override void InternalExecute()
    {
        if (_structureIndex == -1)
        {
            VexoLog.LogError($"{_commandName}: Can't start command without setting _structureIndex parameter!");
            HandleFailedResponse();
            return;
        }

        // This return doesn't report a failure either, so a caller that waits for a callback must
        // check the queue first, as LocationBuildView does.
        if (HttpProvider.IsRequestInQueue(HttpAPICommands.BUILD))
            return;

        var request = new LocationBuildData { buildingIndex = _structureIndex, userLevel = DataLayer.Instance.GetCurrentUserLevel() };
        Post<LocationBuildResponseData>(HttpAPICommands.BUILD, request, HttpRequestType.Cached, answer =>
        {
            // Filled in from the request, because LocationBuildView.Apply uses it to pick the
            // building and its costs out of the answer.
            answer.structureIndex = _structureIndex;
            _onResponseCallback?.Invoke(answer);
        });
    }
}
