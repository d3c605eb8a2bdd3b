namespace Pelagon.StandIns;

/// <summary>Stands in for a video player: the film is one picture that stands for some seconds, again and again.</summary>
public sealed class LocalVideoPlayer : Component
{
    const float Seconds = 5;

    JobHandle? _playing;

    /// <summary>It is switched on when it has a picture.</summary>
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
