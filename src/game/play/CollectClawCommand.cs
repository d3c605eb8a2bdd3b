using Vexo.App;
using Vexo.Services;

namespace Vexo.Play;

/// <summary>Asks the server to turn a waiting claw into its reward.</summary>
public sealed class CollectClawCommand : HttpCommand
{
    Action<List<Message>>? _onResponseCallback;

    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public CollectClawCommand WithResponseCallback(Action<List<Message>> callback) => this.With(() => _onResponseCallback = callback);

    protected override void InternalExecute()
    {
        if (DataLayer.Instance.Winnings?.claw > 0)
        {
            Post<CollectClawResponseData>(HttpAPICommands.GET_CLAW_REWARDS, null, HttpRequestType.Cached, HandleResponse);
            return;
        }

        VexoLog.LogError("CollectClawCommand: User doesn't have any Claw to collect");
        HandleFailedResponse();
    }

    void HandleResponse(CollectClawResponseData response) =>
        (_onResponseCallback ?? PrizeMessageService.Instance.CollectUnhandled)(response.messages);

    public sealed class CollectClawResponseData : ConvertableObject
    {
        public bool isSuccess { get; set; }
        public List<Message> messages { get; set; } = [];
    }
}
