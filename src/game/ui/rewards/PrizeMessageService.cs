using Vexo.App;
using Vexo.Play;

namespace Vexo.Services;

public interface IPrizeMessageSubscriber
{
    bool CanHandlePrize(Message message);

    void HandlePrize(Message message);
}

/// <summary>
/// Offers each reward to the subscribers, beginning with the one that subscribed last. A reward that none of them takes is shown in the
/// collect popup. But if it names no source, or has been shown already, it goes straight to its counter.
/// </summary>
public sealed partial class PrizeMessageService : SingletonObject<PrizeMessageService>, IPrizeMessageSubscriber
{
    const string _className = nameof(PrizeMessageService);

    // Every change creates a new array, so that a subscriber can unsubscribe while the old array is being enumerated.
    IPrizeMessageSubscriber[] _messageSubscribers = [];
    Transform? _transformForDefaultMessageLocation;

    protected override void Initialize()
    {
        SocketProvider.Listen<MultipleMessageSocketResponse>(SocketDelegateEnum.READ_MULTIPLE_MESSAGES, onReadMultipleMessages);
        VexoEventSystem.DataEvents.UserDataUpdate += DropPrizesOfOtherPlayer;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += OnLoadingCompleted;
    }

    /// <summary>Merges all messages with the same gift type and card deck colour into one message with the sum of their amounts.</summary>
    public static IEnumerable<Message>? GroupAvailablePrizes(IEnumerable<Message>? messages)
    {
        if (messages?.ToArray() is not [var first, ..] all)
            return null;

        return [.. all.GroupBy(message => (message.giftType, message.envelopeId), (_, group) =>
        {
            var sum = (group.Any(message => message.UpdateCount > 0) ? group.MaxBy(message => message.UpdateCount)! : group.Last()).Copy();
            sum.amount = group.Sum(message => message.amount);
            sum.couponSource = first.couponSource;
            sum.couponSourceId = first.couponSourceId;
            GainsUnderWay.Merge(group, sum);
            return sum;
        })];
    }

    public void SubscribeForMessages(IPrizeMessageSubscriber subscriber)
    {
        if (_messageSubscribers.Contains(subscriber))
            VexoLog.LogError($"{_className}: Subscriber of type -> {subscriber} is already subscribed to the {_className}!");
        else
            _messageSubscribers = [.. _messageSubscribers, subscriber];
    }

    public void Unsubscribe(IPrizeMessageSubscriber subscriber) =>
        _messageSubscribers = Array.FindAll(_messageSubscribers, other => other != subscriber);

    /// <summary>Offers the message to the subscribers, as if the server had pushed it.</summary>
    public void HandleExternalMessage(Message message) => Invoke(message, message.sourceTransform);

    public void HandleExternalMessages(IEnumerable<Message> messages)
    {
        foreach (var message in messages)
            HandleExternalMessage(message);
    }

    public bool CanHandlePrize(Message message) => true;

    /// <summary>
    /// Handles the message without asking the subscribers. If the player has already seen the prize, set <see cref="Message.isHandled"/>
    /// first, or it may be shown again.
    /// </summary>
    public void HandlePrize(Message? message)
    {
        if (message != null)
            HandlePrizeMessage(message, message.sourceTransform != null ? message.sourceTransform : _transformForDefaultMessageLocation);
    }

    public void HandlePrizes(IEnumerable<Message> messages)
    {
        foreach (var message in messages)
            HandlePrize(message);
    }

    /// <summary>
    /// Sends the prize to its counter, from the icon if there is one. Use it for a prize that the player has seen, or that can't be shown.
    /// </summary>
    public void Collect(Message message, Transform? icon = null)
    {
        message.isHandled = true;
        message.sourceTransform = icon ?? message.sourceTransform;
        HandlePrize(message);
    }

    /// <summary>
    /// Collects the prizes that aren't collected yet. Call it when the popup that shows them has ended or failed, so that no prize is lost.
    /// </summary>
    public void CollectUnhandled(IEnumerable<Message>? messages)
    {
        foreach (var message in messages?.Where(message => !message.isHandled) ?? [])
            Collect(message);
    }

    void onReadMultipleMessages(MultipleMessageSocketResponse push)
    {
        foreach (var message in push.readMessagesResult ?? [])
        {
            if (message is { isSuccess: true })
                Invoke(message, pointOfSource: null);
            else
                VexoLog.LogError($"{_className}: Message failed! ID -> {message?.id} | Message data -> {message}");
        }
    }

    void Invoke(Message message, Transform? pointOfSource)
    {
        message.AwaitLanding();
        var previous = _transformForDefaultMessageLocation;
        _transformForDefaultMessageLocation = pointOfSource ?? previous;
        if (_messageSubscribers.Reverse().Any(subscriber => Offer(message, subscriber)))
            return;

        _transformForDefaultMessageLocation = previous;
        if (!_unclaimedSources.Contains(message.couponSource))
            VexoLog.LogError($"{_className}: NO ONE handled Message -> {message}"
                + "No service that src/game/app/start/Init.cs starts shows prizes of this source.");
        HandlePrize(message);
    }

    static bool Offer(Message message, IPrizeMessageSubscriber subscriber)
    {
        try
        {
            if (!subscriber.CanHandlePrize(message))
                return false;

            subscriber.HandlePrize(message);
            return true;
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{_className}: Failed to handle Message {message.id}, ex -> {exception}", exception);
            return false;
        }
    }

    void HandlePrizeMessage(Message message, Transform? source)
    {
        try
        {
            if (!message.isHandled && !string.IsNullOrEmpty(message.couponSource))
            {
                Hold(message);
                return;
            }

            Apply(message, source);
            _messagesDictionary.Remove(message.id);
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{_className}: Exception in HandlePrizeMessage when tried handling message -> {message}", exception);
        }
    }
}
