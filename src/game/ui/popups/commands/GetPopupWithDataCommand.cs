using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>Loads the template and the server's data side by side. It completes when both are there, and fails if either does.</summary>
public abstract class GetPopupWithDataCommand<TData> : GetPopupCommand where TData : class
{
    protected GetPopupWithDataCommand(string popupName) : base(popupName) { }

    protected GetPopupWithDataCommand(string popupName, AssetBundleType bundle, string? assetName = null)
        : base(popupName, bundle, assetName) { }

    protected GetPopupWithDataCommand(string popupName, string bundle) : base(popupName, bundle) { }

    protected sealed override bool IsReady => _popupData is TData;

    /// <summary>While false the command fails at once and quietly, without loading anything.</summary>
    protected virtual bool IsDue => true;

    /// <summary>What is received becomes the argument of the view's <see cref="PopupBase.InitPopup"/>.</summary>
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

    // What the server has told would grow old behind the popup that is there.
    protected sealed override bool ShowsTheSame(object? first, object? second) =>
        second is ConvertableObject || base.ShowsTheSame(first, second);

    void OnDataReceived(TData data)
    {
        _popupData = data;
        TryComplete();
    }
}
