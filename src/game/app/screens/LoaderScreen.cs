using System.Collections;

namespace Vexo.App;

/// <summary>
/// Shows the progress of the downloads that the game can't start without. Reports when they are finished and the player is logged in.
/// </summary>
public sealed class LoaderScreen : UIScreen
{
    const string IDLE = "Idle";

    public Action? OnLoadingAssetsCompletedEvent;

    Image _progressBarImage = null!;
    Label _progressBarText = null!;
    CanvasGroup _cover = null!;

    JobHandle? _leaving;
    bool _isLoading;
    int _showing;
    int _shownPercent = -1;

    static float DownloadProgress => GameManager.GetAssetBundlesManager()?.GetMandatoryBundlesDownloadProgress() ?? 1;

    /// <summary>Opens the loading screen. If it is already loading, the loading goes on.</summary>
    public void Show()
    {
        if (!_isLoading)
            Object.SetActive(false);
        Object.SetActive(true);
    }

    public override void OpenScreen()
    {
        base.OpenScreen();
        _cover.BlocksTaps = true;
        ScreenAnimator?.SetTrigger(IDLE);
        UpdateProgressBar(0);
        _isLoading = true;
        Loading(++_showing).Run();
    }

    // The player can already play while the loader fades out.
    protected override void DisableScreen()
    {
        _cover.BlocksTaps = false;
        _leaving = Jobs.After(ScreenAnimator!.ClipLength(END), base.DisableScreen, this);
    }

    protected override void OnDisabled() => _leaving?.Kill();

    IEnumerator Loading(int showing)
    {
        // If no bundle is mandatory, the progress is NaN, which ends this loop as well.
        for (var value = 0f; value < 1;)
        {
            UpdateProgressBar(value);
            yield return null;
            value = DownloadProgress;
        }

        UpdateProgressBar(1);
        do
        {
            while (!GameManager.IsConnected())
                yield return null;
            yield return null;
        }
        while (!GameManager.IsConnected());

        if (showing != _showing)
            yield break;
        _isLoading = false;
        OnLoadingAssetsCompletedEvent?.Invoke();
    }

    void UpdateProgressBar(float value)
    {
        _progressBarImage.FillAmount = value;
        var percent = (int)(value * 100);
        if (percent == _shownPercent)
            return;

        _shownPercent = percent;
        _progressBarText.Text = $"{percent}%";
    }
}
