using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.UI.Popup;

namespace Vexo.UI;

public sealed partial class PopupManager
{
    /// <summary>The waiting requests and the shown one.</summary>
    static readonly Dictionary<Guid, Popup> _popupsDictionary = [];

    /// <summary>The waiting requests, as they arrived.</summary>
    static readonly List<Popup> _popupsList = [];

    /// <summary>How many popups have ever been queued. The wait popup and the system's notices ask nothing, and don't count.</summary>
    public static int PopupsSoFar { get; private set; }

    static IEnumerable<Popup> Pending => _popupsDictionary.Values;

    public static bool IsAnyPopupInQueue() => _popupsDictionary.Count > 0;

    public static int TotalPopupsCountInQueue() => _popupsDictionary.Count;

    public static bool IsAnyPopupInQueueByAssetBundle(AssetBundleType type) => Pending.Any(popup => popup.AssetBundleType == type);

    public static bool IsAnyPopupInQueueByName(string name) => Pending.Any(popup => popup.PopupName == name);

    public static bool IsAnyPopupInQueueByType(PopupTypeEnum type) => Pending.Any(popup => popup.PopupType == type);

    public static Popup? FindPopupInQueue(Func<Popup, bool> isMeant) => Pending.FirstOrDefault(isMeant);

    public static bool IsCurrentPopupInQueueByAssetBundle(params IEnumerable<AssetBundleType> types) =>
        Instance.CurrentPopup?.PopupData is { } popup && types.Contains(popup.AssetBundleType);

    /// <summary>A view that is already shown stays open; whoever waits for the others hears of their end.</summary>
    public static void RemoveAllPopupsWithType(PopupTypeEnum type)
    {
        var removed = _popupsList.FindAll(popup => popup.PopupType == type);
        removed.ForEach(RemovePopup);
        foreach (var popup in removed)
        {
            UnloadPopupBundle(popup);
            popup.DestroyedPopupCallback.Invoke();
        }
    }

    public bool IsPendingPopups() => IsAnyPopupInQueue();

    public int CountPendingPopupsByName(string name) => Pending.Count(popup => popup.PopupName == name);

    public void ResetPopupsQueue()
    {
        _popupsDictionary.Clear();
        _popupsList.Clear();
    }

    public Popup? PeekNextPopup() => Priorities.SelectMany(type => _popupsList.Where(popup => popup.PopupType == type)).FirstOrDefault();

    /// <summary>Takes the request whose turn it is out of the queue.</summary>
    public Popup? GetNextPopup()
    {
        var next = PeekNextPopup();
        RemovePopup(next);
        return next;
    }

    /// <summary>Unloads the bundle, unless a pending popup is made of it. True where it did.</summary>
    internal static bool ReleaseBundle(string? name)
    {
        if (string.IsNullOrEmpty(name) || Pending.Any(popup => popup.Needs(name)))
            return false;

        Guarded.Run(name, static bundle => AssetBundlesManager.Instance.UnloadBundle(bundle));
        return true;
    }

    /// <summary>Queues without showing; false for a request that is pending already.</summary>
    public bool AddPopup(Popup popup)
    {
        if (!_popupsDictionary.TryAdd(popup.PopupGuid, popup))
        {
            VexoLog.LogError($"{_className}: Already contains popup named -> {popup.PopupName} with Guid -> {popup.PopupGuid}!");
            return false;
        }

        _popupsList.Add(popup);
        if (popup.PopupType != PopupTypeEnum.System && popup.PopupName != PopupsNames.IDLE_POPUP)
            PopupsSoFar++;
        Trace("Adding popup ->", popup.PopupName, " to popups queue.");
        return true;
    }

    static void RemovePopup(Popup? popup)
    {
        if (popup == null)
            return;

        _popupsList.Remove(popup);
        _popupsDictionary.Remove(popup.PopupGuid);
    }

    static void UnloadPopupBundle(Popup? popup)
    {
        if (popup == null)
            VexoLog.LogError($"{_className}: Can't unload popup's bundle when popupData is NULL!");
        else if (!ReleaseBundle(popup.BundleName) && popup.AssetBundleType != AssetBundleType.None)
            ReleaseBundle(popup.AssetBundleType.ToString());
    }
}
