using Pelagon.CrossPromo;

namespace Pelagon.StandIns;

/// <summary>A stand-in for a phone's web view. Its listener gets all events in order, in the next frame at the earliest.</summary>
public abstract class LocalWebView
{
    // A second click within this time is ignored. Otherwise, a double click would open the browser twice.
    const float SecondsBetweenClicks = 1;

    AdAction? _listener;
    float _nextClick;

    public void SetAdEventListener(AdAction? listener) => _listener = listener;

    protected void Send(string adId, string eventId, string data = "") => MainThread.Post(() => _listener?.Invoke(adId, eventId, data));

    protected void SendClick(string adId, string data = "")
    {
        if (Time.UnscaledNow < _nextClick)
            return;
        _nextClick = Time.UnscaledNow + SecondsBetweenClicks;
        Send(adId, "click", data);
    }
}
