using Vexo.App;

namespace Vexo.UI;

public sealed record ForceUpdateVersionPopupDesign(bool EnableCloseButton);

/// <summary>
/// Sends the player to the app store for a newer version. If the server refuses the installed version, the popup comes without data and
/// can't be closed.
/// </summary>
public sealed class ForceUpdateVersionPopup : PopupBase
{
    VexoButton _updateButton = null!;
    Label _sentence = null!;
    string _optionalSentence = "";

    /// <summary>
    /// Called when the server has refused the login because this version is too old. Starts <see cref="PopupManager"/> too, which otherwise
    /// starts only after a login.
    /// </summary>
    public static void Demand()
    {
        PopupManager.Instance.InitPopupManager();
        new GetPopupCommand(PopupsNames.FORCE_UPDATE_VERSION_POPUP).WithAutoShowPopup().Execute();
    }

    public static GetPopupCommand? OfferIfOutdated() =>
        Utils.VersionCompare(GameManager.GetVersion(), GameManager.GetUserData()?.recentVersion)
            ? new GetPopupCommand(PopupsNames.FORCE_UPDATE_VERSION_POPUP).WithPopupData(new ForceUpdateVersionPopupDesign(true))
            : null;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (popupData is ForceUpdateVersionPopupDesign { EnableCloseButton: true })
        {
            _closeButton?.Object.SetActive(true);
            _sentence.Text = _optionalSentence;
        }
        else
        {
            _backgroundButton = null;
        }

        _updateButton.AddListener(OpenStore, resetButton: true);
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"ForceUpdateVersionPopup: Error init popup! ex -> {exception}";

    static void OpenStore() =>
        Device.OpenAddress(GameManager.IsAndroid() ? GameManager.GetAndroidStoreUrl() : GameManager.GetIOSStoreUrl());
}
