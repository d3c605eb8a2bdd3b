/*
 * Declares contracts without behaviour for data, localization, states, windows and other services.
 * Each service interface extends ICoreService and names a configuration path under ServicesPath in
 * its ServiceTypeKey. Starting, shutting down and showing windows return nothing, so an
 * implementation has to report the outcome through the events and callbacks declared here.
 */
using static Pelagon.ServicesFacadeConfigNode;

namespace Pelagon;

// Services that the SDK can use, but that this app doesn't implement. Each interface contains what the SDK would call.

[ServiceTypeKey(ServicesPath + "advertsServiceType", "Pelagon.Advertisements.AdvertsService"), ServiceInitializationConfiguration(true)]
public interface IAdvertsService : ICoreService;

[ServiceTypeKey(ServicesPath + "audioServiceType", "Pelagon.Audio.AudioService"), ServiceInitializationConfiguration(true)]
public interface IAudioService : ICoreService;

[ServiceTypeKey(ServicesPath + "dateTimeServiceType")]
public interface IDateTimeProviderService : ICoreService;

[ServiceTypeKey(ServicesPath + "storeServiceType"), ServiceInitializationConfiguration(true)]
public interface IStoreService : ICoreService;

[ServiceTypeKey(ServicesPath + "dataServiceType", "Pelagon.Data.DataService"), ServiceInitializationConfiguration(true)]
public interface IDataService : ICoreService
{
    SmartProperty<T> GetProperty<T>(string key);
}

[ServiceTypeKey(ServicesPath + "localizationServiceType", "Pelagon.Localization.LocalizationService")]
[ServiceInitializationConfiguration(true)]
public interface ILocalizationService : ICoreService
{
    /// <summary>
    /// The signature has neither a bool nor a nullable result, so it doesn't tell callers how a
    /// missing key shows.
    /// </summary>
    string TryGetString(string key);
    string GetString(string key);
    /// <summary>
    /// The parameters are text, so the caller must format numbers and dates first.
    /// </summary>
    string GetStringFormat(string key, string[] parameters);
    void SetActiveLanguage(string language);
}

[ServiceTypeKey(ServicesPath + "stateServiceType", "Pelagon.States.StateService"), ServiceInitializationConfiguration(true)]
public interface IStateService : ICoreService
{
    event Action? StartSucceeded;
    event StateSwitchAction? ActiveStateChanged;

    bool IsStarted { get; }
    bool IsShuttingDown { get; }
    bool IsSwitchingState { get; }

    /// <summary>
    /// Success is announced by StartSucceeded, so subscribe before calling this.
    /// </summary>
    void StartUp();
    void ShutDown(Action callback);
    /// <summary>
    /// A state is entered by its identifier, but exited by its instance.
    /// </summary>
    void EnterState(string identifier);
    void ExitState(IState state);
    bool ProcessBackRequest();
}

/// <summary>
/// Either side can be null, so a handler must check both before it reads Key.
/// </summary>
public delegate void StateSwitchAction(IState? previous, IState? current);

public interface IState
{
    event Action? Exited;

    string Key { get; }
}

[ServiceTypeKey(ServicesPath + "uiModuleType", "Pelagon.UI.UIService"), ServiceInitializationConfiguration(true)]
public interface IUIService : ICoreService
{
    IWindow? ActivityWindow { get; }

    /// <summary>
    /// The result can be null, so check it before calling Show or Hide.
    /// </summary>
    IWindow? GetWindow(string key);
    bool ProcessBackRequest();
}

public interface IWindow
{
    bool IsVisible { get; }
    bool IsHidden { get; }

    /// <summary>True while the window is appearing, or is queued to appear.</summary>
    bool IsShowing { get; }

    /// <summary>True while the window is disappearing, or is queued to disappear.</summary>
    bool IsHiding { get; }

    /// <summary>
    /// The outcome arrives only in the callbacks, so work that needs the window on screen belongs
    /// in success.
    /// </summary>
    void Show(Action? success = null, Action? failure = null);
    void ShowWithoutTransition(Action? success = null, Action? failure = null);
    void Hide(Action? success = null, Action? failure = null);
    void HideWithoutTransition(Action? success = null, Action? failure = null);
}

public delegate void StoreItemEventDelegate(string itemID);

public delegate void StoreItemCurrencyEventDelegate(string itemID, string currencyID);

public delegate void StoreCurrencyEventDelegate(string currencyID, long count);

/// <summary>
/// Carries both counts, so a handler can work out the change by itself: a count of 70 after 100 is
/// a change of -30.
/// </summary>
public delegate void StoreCurrencyChangedFromEventDelegate(string currencyID, long count, long previousCount);
