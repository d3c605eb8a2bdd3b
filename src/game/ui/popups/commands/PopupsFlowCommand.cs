using Vexo.App;

namespace Vexo.UI;

/// <summary>The occasion of a flow, by the name that the server knows.</summary>
public enum SaleTriggerType { NONE, loginPopups, OutOfCoinsPopups, OutOfMovesPopups }

/// <summary>Shows the popups that the server lists for an occasion, one after the other. One that can't be shown is passed over.</summary>
public sealed partial class PopupsFlowCommand : BasicCommand
{
    const string _commandName = nameof(PopupsFlowCommand);

    static readonly Dictionary<SaleTriggerType, PopupsFlowCommand> Running = [];

    readonly Queue<PopupType> _popupsQueue;
    readonly SaleTriggerType _saleTriggerType;
    readonly int _session = VexoEventSystem.AppEvents.Session;
    Action? _reachedEndOfFlowCallback;

    public PopupsFlowCommand(IReadOnlyCollection<PopupType>? popups, SaleTriggerType saleTriggerType)
    {
        popups ??= [];
        _popupsQueue = new(popups.Where(type => type != PopupType.Undefined));
        _saleTriggerType = saleTriggerType;
        if (saleTriggerType == SaleTriggerType.NONE)
            VexoLog.LogError($"{_commandName}: Must set saleTriggerType to be non-default value!");
        VexoLog.Log($"{_commandName.Color(new Color(0, 0, 1))}: Popups flow of type -> {saleTriggerType.ToString().Bold()} "
            + $"with popups -> {string.Join(", ", popups).Bold()}");
    }

    /// <summary>A relogin stops a flow for good, without its end callbacks.</summary>
    bool IsStopped => _session != VexoEventSystem.AppEvents.Session;

    public PopupsFlowCommand WithReachedEndOfFlowCallback(Action? callback)
    {
        _reachedEndOfFlowCallback += callback;
        return this;
    }

    protected override void InternalExecute()
    {
        if (Running.GetValueOrDefault(_saleTriggerType) is { IsStopped: false } running)
        {
            running.WithReachedEndOfFlowCallback(_reachedEndOfFlowCallback);
            return;
        }

        Running[_saleTriggerType] = this;
        OpenNextPopup();
    }

    void OpenNextPopup()
    {
        if (IsStopped)
            return;

        while (_popupsQueue.TryDequeue(out var type))
        {
            if (CommandFor(type) is not { } command)
                continue;

            command.WithAutoShowPopup().WithEndedCallback(OpenNextPopup).Execute();
            return;
        }

        Running.Remove(_saleTriggerType);
        Guarded.Each(_reachedEndOfFlowCallback);
    }

    /// <summary>Null where the popup isn't due.</summary>
    static GetPopupCommand? CommandFor(PopupType type)
    {
        try
        {
            return type switch
            {
                PopupType.NewsFeed => new ShowNewsFeedPopupCommand(),
                PopupType.OutOfCoins => new ShowOutOfCoinsPopupCommand(),
                PopupType.OutOfMoves => new ShowOutOfMovesPopupCommand(),
                PopupType.UpdatePopup => ForceUpdateVersionPopup.OfferIfOutdated(),
                _ => Refuse(),
            };
        }
        catch (Exception exception)
        {
            return Refuse(exception);
        }

        GetPopupCommand? Refuse(Exception? exception = null)
        {
            VexoLog.LogError($"{_commandName}: Popup of type {type} can't be opened!", exception);
            return null;
        }
    }
}
