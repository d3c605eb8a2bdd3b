namespace Pelagon.Advertisements.Events;

/// <summary>News from one kind of advert to the controllers of the others.</summary>
public interface IAdEvent;

public interface IAdEventHandler<in TEvent> where TEvent : IAdEvent
{
    void OnAdEvent(TEvent adEvent);
}

public sealed record FullscreenAdShownEvent : IAdEvent;

public sealed record FullscreenAdHiddenEvent : IAdEvent;
