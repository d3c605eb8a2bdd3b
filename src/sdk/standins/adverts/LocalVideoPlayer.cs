namespace Pelagon.StandIns;

/// <summary>
/// A stand-in for a video player. Instead of a video, it shows a picture, which "ends" every few seconds and starts again.
/// </summary>
public sealed class LocalVideoPlayer : Component
{
    const float Seconds = 5;

    JobHandle? _playing;

    /// <summary>The image that shows the picture. It is enabled once the picture has loaded.</summary>
    public Image? Target { get; set; }
    public Action? EndReached { get; set; }

    public void Play(string fileAddress)
    {
        Stop();
        ShowFrame(fileAddress, _playing = Jobs.Repeat(Seconds, Seconds, Jobs.Endless, () => EndReached?.Invoke(), this)).Forget();
    }

    public void Stop() => _playing?.Kill();

    protected override void OnDestroyed() => Stop();

    async Task ShowFrame(string fileAddress, JobHandle film)
    {
        if (await AdvertPicture.Load(fileAddress) is { } frame && film.IsScheduled && Target)
            Target.GetOrAdd<AdvertPicture>().Show(frame);
    }
}
