/*
 * Gives providers one place to store their state and to pass each change on to the StateChanged
 * listeners, with a silent variant for changes that listeners shouldn't hear of.
 */
using Pelagon.Advertisements.Configuration;

namespace Pelagon.Advertisements;

/// <summary>Holds the state of an advert provider. <see cref="SetState"/> calls the listeners even if the state stays the same.</summary>
public abstract class StateEventBase : IAdState
{
    public AdState State { get; private set; }
    public Action<AdState>? StateChanged { get; set; }

    protected string TypeName => GetType().Name;

    protected void SetState(AdState newState)
    {
        if (AdvertisementsConfigNode.Current.debugProviderStateChanges)
        {
            Log.Info(State == newState
                ? $"[Advertisements:{TypeName}]: warning, state was already {newState}"
                : $"[Advertisements:{TypeName}]: SetState -> setting state {newState} ");
        }
        // Stored before the listeners run, so a listener that reads State already sees the new
        // value.
        State = newState;
        Guarded.Each(StateChanged, newState);
    }

    protected void SetStateWithoutNotify(AdState newState)
    {
        Log.Info($"[Advertisements:{TypeName}] : SetState : {newState}: was {State} [silent state change]");
        State = newState;
    }
}
