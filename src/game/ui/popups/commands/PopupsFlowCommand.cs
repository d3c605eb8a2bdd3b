using Vexo.App;

namespace Vexo.UI;

/// <summary>The occasions on which popups are shown one after the other. The server knows the occasions by these names.</summary>
public enum SaleTriggerType { NONE, loginPopups, OutOfCoinsPopups, OutOfMovesPopups }

/// <summary>
/// Shows the popups that the server lists for an occasion, one after the other. A popup that can't be shown is skipped. The most important
/// popups come first in the list, because the flow ends after three popups and shows only one sale. Popups that the player has opened
/// meanwhile count too.
/// </summary>
public sealed partial class PopupsFlowCommand : BasicCommand
{
    const string _commandName = nameof(PopupsFlowCommand);
    const int MostPopups = 3;

    static readonly Dictionary<SaleTriggerType, PopupsFlowCommand> Running = [];
    static readonly Dictionary<PopupType, Step> Steps = [];

    readonly List<PopupType> _popupsQueue;
    readonly LoginSession _session = LoginSession.Current;
    readonly int _popupsBefore = PopupManager.PopupsSoFar;
    Action? _reachedEndOfFlowCallback;

    static PopupsFlowCommand()
    {
        SetPopupStep(PopupType.NewsFeed, () => new ShowNewsFeedPopupCommand());
        SetPopupStep(PopupType.OutOfCoins, () => new ShowOutOfCoinsPopupCommand());
        SetPopupStep(PopupType.OutOfMoves, () => new ShowOutOfMovesPopupCommand());
        SetPopupStep(PopupType.UpdatePopup, ForceUpdateVersionPopup.OfferIfOutdated);
    }

    public PopupsFlowCommand(IReadOnlyCollection<PopupType>? popups, SaleTriggerType saleTriggerType)
    {
        popups ??= [];
        _popupsQueue = [.. popups.Where(type => type != PopupType.Undefined)];
        Trigger = saleTriggerType;
        if (saleTriggerType == SaleTriggerType.NONE)
            VexoLog.LogError($"{_commandName}: Must set saleTriggerType to be non-default value!");
        VexoLog.Log($"{_commandName.Color(new Color(0, 0, 1))}: Popups flow of type -> {saleTriggerType.ToString().Bold()} "
            + $"with popups -> {string.Join(", ", popups).Bold()}");
    }

    /// <summary>
    /// Shows the popup for one entry of the server's list. A step must call <paramref name="next"/> when the flow may go on, even if
    /// something has failed. Further calls of <paramref name="next"/> have no effect.
    /// </summary>
    public delegate void Step(PopupsFlowCommand flow, Action next);

    public SaleTriggerType Trigger { get; }

    /// <summary>True when the flow has ended or was stopped. It then shows no more popups and calls no callback.</summary>
    public bool IsStopped => _session.IsOver || Running.GetValueOrDefault(Trigger) != this;

    /// <summary>Sets what every flow does when it comes to <paramref name="type"/> in its list of popups.</summary>
    public static void SetStep(PopupType type, Step step) => Steps[type] = step;

    /// <summary>
    /// Sets the popup that every flow shows when it comes to <paramref name="type"/> in its list of popups. The flow shows none if
    /// <paramref name="commandIfDue"/> returns null.
    /// </summary>
    public static void SetPopupStep(PopupType type, Func<GetPopupCommand?> commandIfDue) => SetStep(type, (_, next) =>
    {
        if (commandIfDue() is { } command)
            command.WithAutoShowPopup().WithEndedCallback(next).Execute();
        else
            next();
    });

    /// <summary>
    /// Ends the occasion's running flow without calling its callback, for instance because the player has opened the village. A new login
    /// does the same.
    /// </summary>
    public static void Stop(SaleTriggerType trigger) => Running.Remove(trigger);

    /// <summary>Ends the occasion's running flow after the popup that is open now.</summary>
    public static void CutShort(SaleTriggerType trigger) => Running.GetValueOrDefault(trigger)?._popupsQueue.Clear();

    /// <summary>Takes a popup out of the flow that is running for <paramref name="trigger"/>.</summary>
    public static void PassOver(SaleTriggerType trigger, PopupType type) => Running.GetValueOrDefault(trigger)?._popupsQueue.Remove(type);

    public PopupsFlowCommand WithReachedEndOfFlowCallback(Action? callback) => this.With(() => _reachedEndOfFlowCallback += callback);

    protected override void InternalExecute()
    {
        if (Running.GetValueOrDefault(Trigger) is { IsStopped: false } running)
        {
            running.WithReachedEndOfFlowCallback(_reachedEndOfFlowCallback);
            return;
        }

        Running[Trigger] = this;
        OpenNextPopup();
    }

    static bool IsSale(PopupType type) => type is PopupType.Sales or PopupType.EndlessSale;

    void OpenNextPopup()
    {
        if (IsStopped)
            return;

        if (_popupsQueue is [var type, ..] && PopupManager.PopupsSoFar - _popupsBefore < MostPopups)
        {
            _popupsQueue.RemoveAt(0);
            Open(type);
            return;
        }

        Running.Remove(Trigger);
        Guarded.Each(_reachedEndOfFlowCallback);
    }

    void Open(PopupType type)
    {
        var hasGoneOn = false;
        var popupsBefore = PopupManager.PopupsSoFar;
        try
        {
            Steps.GetValueOrDefault(type, (_, _) => Refuse(null))(this, Next);
        }
        catch (Exception exception)
        {
            Refuse(exception);
        }

        void Next()
        {
            if (hasGoneOn)
                return;

            hasGoneOn = true;
            if (IsSale(type) && PopupManager.PopupsSoFar > popupsBefore)
                _popupsQueue.RemoveAll(IsSale);
            OpenNextPopup();
        }

        void Refuse(Exception? exception)
        {
            VexoLog.LogError($"{_commandName}: Popup of type {type} can't be opened!", exception);
            Next();
        }
    }
}
