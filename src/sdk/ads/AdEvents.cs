namespace Pelagon.Advertisements.Events;

/// <summary>An event that the controller of one kind of advert sends to the controllers of the other kinds.</summary>
public interface IAdEvent;

public interface IAdEventHandler<in TEvent> where TEvent : IAdEvent
{
    void OnAdEvent(TEvent adEvent);
}

public sealed record FullscreenAdShownEvent : IAdEvent;

public sealed record FullscreenAdHiddenEvent : IAdEvent;
