using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.UI.Popup;

namespace Vexo.UI;

public sealed partial class PopupManager
{
    /// <summary>The popups that wait and the one on show.</summary>
    static readonly Dictionary<Guid, Popup> _popupsDictionary = [];

    /// <summary>The popups that wait, in the order in which they were added.</summary>
    static readonly List<Popup> _popupsList = [];

    /// <summary>How many popups were added since the game started. The idle popup and popups of the type System don't count.</summary>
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

    /// <summary>Removes the waiting popups of this type and runs their destroyed callbacks. A popup on show stays open.</summary>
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

    /// <summary>Takes the next popup out of the queue.</summary>
    public Popup? GetNextPopup()
    {
        var next = PeekNextPopup();
        RemovePopup(next);
        return next;
    }

    /// <summary>Unloads the bundle unless a waiting or shown popup needs it. Returns whether it was unloaded.</summary>
    internal static bool ReleaseBundle(string? name)
    {
        if (string.IsNullOrEmpty(name) || Pending.Any(popup => popup.Needs(name)))
            return false;

        Guarded.Run(name, static bundle => AssetBundlesManager.Instance.UnloadBundle(bundle));
        return true;
    }

    /// <summary>Adds the popup to the queue without showing it. Returns false if it is in the queue already.</summary>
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
