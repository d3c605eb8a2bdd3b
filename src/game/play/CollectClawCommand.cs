/*
 * Requests the claw rewards if the player holds a claw, and hands the messages of the answer on.
 * Without a claw it sends no request and takes the failure path instead.
 */
using Vexo.App;
using Vexo.Services;

namespace Vexo.Play;

/// <summary>Asks the server for the prize of a claw card pack that the player has won.</summary>
public sealed class CollectClawCommand() : SessionCommand<CollectClawCommand.CollectClawResponseData>(
    nameof(CollectClawCommand), HttpAPICommands.GET_CLAW_REWARDS, type: HttpRequestType.Cached)
{
    Action<List<Message>>? _onResponseCallback;

    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public CollectClawCommand WithResponseCallback(Action<List<Message>> callback) => this.With(() => _onResponseCallback = callback);

    protected override void InternalExecute()
    {
        // Missing winnings make the comparison false, so they count as having no claw.
        if (DataLayer.Instance.Winnings?.claw > 0)
        {
            base.InternalExecute();
            return;
        }

        VexoLog.LogError("CollectClawCommand: User doesn't have any Claw to collect");
        HandleFailedResponse();
    }

    /// <summary>
    /// A callback given by the caller replaces the default handling, so that caller must then deal
    /// with the prizes itself.
    /// </summary>
    protected override void OnResponse(CollectClawResponseData answer) =>
        (_onResponseCallback ?? PrizeMessageService.Instance.CollectUnhandled)(answer.messages);

    public sealed class CollectClawResponseData : ConvertableObject
    {
        public bool isSuccess { get; set; }
        public List<Message> messages { get; set; } = [];
    }
}
