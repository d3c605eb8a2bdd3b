using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>
/// Loads a popup's template, and at the same time requests the popup's data from the server. Fails if one of them doesn't come.
/// </summary>
public abstract class GetPopupWithDataCommand<TData> : GetPopupCommand where TData : class
{
    protected GetPopupWithDataCommand(string popupName) : base(popupName) { }

    protected GetPopupWithDataCommand(string popupName, AssetBundleType bundle, string? assetName = null)
        : base(popupName, bundle, assetName) { }

    protected GetPopupWithDataCommand(string popupName, string bundle) : base(popupName, bundle) { }

    protected sealed override bool IsReady => _popupData is TData;

    /// <summary>If this is false, the command fails at once, without loading or logging anything.</summary>
    protected virtual bool IsDue => true;

    /// <summary>Requests the data, which becomes the argument of the popup's <see cref="PopupBase.InitPopup"/>.</summary>
    protected abstract void RequestData(Action<TData> onReceived, Action onFailed);

    protected sealed override void InternalExecute()
    {
        if (!IsDue)
        {
            OnCommandFailed();
            return;
        }

        base.InternalExecute();
        if (!IsReady)
            RequestData(OnDataReceived, OnCommandFailed);
    }

    // Two popups of one name count as the same, even if their data from the server differs. So the second isn't queued behind the first:
    // its data would be outdated when its turn comes.
    protected sealed override bool ShowsTheSame(object? first, object? second) =>
        second is ConvertableObject || base.ShowsTheSame(first, second);

    void OnDataReceived(TData data)
    {
        _popupData = data;
        TryComplete();
    }
}
