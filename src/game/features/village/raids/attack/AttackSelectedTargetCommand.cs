/*
 * Turns a choice in the list into a queued attack view. The With methods collect the parameters,
 * and InternalExecute checks them and derives the panel type and the request from the path. Fetch
 * asks for the target, and OnReceivedSelectedAttackTarget marks it and hands it to the popup
 * command. Missing parameters, a failed request and a failed popup all end in OnCommandFailed.
 */
using Vexo.App;
using static Feature.Location.AttackListPopup;
using static Vexo.App.HttpAPICommands;

namespace Feature.Location;

/// <summary>Fetches the village of the player who was chosen in the list of targets, and queues a new attack view for it.</summary>
public sealed class AttackSelectedTargetCommand : HttpCommand
{
    const string _className = nameof(AttackSelectedTargetCommand);

    long _attackUserGuid;
    string? _uniqueId;
    bool _isRandomPlayer;
    string? _httpApiCommand;

    public sealed class SelectAttackTargetRequest : ConvertableObject
    {
        public long? targetGuid { get; set; }
        public string? uniqueId { get; set; }
    }

    public AttackSelectedTargetCommand WithRandomPlayer() => this.With(() => _isRandomPlayer = true);

    public AttackSelectedTargetCommand WithAttackUserGuid(long guid) => this.With(() => _attackUserGuid = guid);

    public AttackSelectedTargetCommand WithUniqueId(string? uniqueId) => this.With(() => _uniqueId = uniqueId);

    public AttackSelectedTargetCommand WithHttpApiCommand(string path) => this.With(() => _httpApiCommand = path);

    /// <summary>
    /// The callback is assigned, not added, so a second call replaces the first.
    /// </summary>
    public AttackSelectedTargetCommand WithCommandFailedCallback(Action? callback) => this.With(() => _onFailedResponseCallback = callback);

    protected override void InternalExecute()
    {
        // A guid of 0 means that none was set. A revenge needs one as well, although its request
        // sends only the raid's id. Just the random player may go without.
        if (_attackUserGuid == 0 && !_isRandomPlayer)
            Fail("Missing '_attackUserGuid' parameter!");
        else if (_httpApiCommand is null or "")
            Fail("Missing '_httpApiCommand' parameter!");
        else if (_httpApiCommand == GET_ATTACK_RANDOM_TARGET)
            Fetch(PanelType.None, null);
        else if (_httpApiCommand == GET_ATTACK_REVENGE_TARGET)
            Fetch(PanelType.Revenge, new() { uniqueId = _uniqueId });
        else if (_httpApiCommand == GET_ATTACK_FRIEND_TARGET)
            Fetch(PanelType.Friends, new() { targetGuid = _attackUserGuid });
        else
            Fail($"This command does not support HttpApiCommand of type '{_httpApiCommand}'!");
    }

    /// <summary>
    /// Leads failures of this command into the same handling as a failed response, so the caller
    /// needs only one callback.
    /// </summary>
    protected override void OnCommandFailed() => HandleFailedResponse();

    void Fetch(PanelType type, SelectAttackTargetRequest? request) =>
        new SessionCommand<TargetData>(_className, _httpApiCommand!, request)
        { FailureText = "Error 'OnReceivedSelectedAttackTarget', ex -> ", TellsRefusal = true }
            .WithResponseCallback(target => OnReceivedSelectedAttackTarget(target, type))
            .WithFailedResponseCallback(OnCommandFailed)
            .Execute();

    void OnReceivedSelectedAttackTarget(TargetData target, PanelType type)
    {
        (target.targetType, target.uniqueId) = (type, _uniqueId);
        // The type and id written to the target just before decide later how AttackExperienceView
        // books the attack. The id is null unless WithUniqueId was called, as it is for revenge
        // rows. Since the view receives a TargetData, it doesn't fetch a random one.
        new ShowAttackVillagePopupCommand().WithPopupData(target).WithCommandFailedCallback(OnCommandFailed).WithAutoShowPopup().Execute();
    }

    void Fail(string reason)
    {
        VexoLog.LogError($"{_className}: {reason}");
        OnCommandFailed();
    }
}
