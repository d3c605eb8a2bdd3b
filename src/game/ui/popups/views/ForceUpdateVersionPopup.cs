using Vexo.App;

namespace Vexo.UI;

public sealed record ForceUpdateVersionPopupDesign(bool EnableCloseButton);

/// <summary>
/// Sends the player to the app store for a newer version. Without popup data it can't be closed, because the server refuses this version.
/// </summary>
public sealed class ForceUpdateVersionPopup : PopupBase
{
    VexoButton _updateButton = null!;
    Label _sentence = null!;
    string _optionalSentence = "";

    /// <summary>
    /// Opens the popup when the server has refused the login, after which nothing else starts <see cref="PopupManager"/>.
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
