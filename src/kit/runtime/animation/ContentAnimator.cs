using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

/// <summary>A component that is called after a clip has posed its object or one of the object's parents.</summary>
public interface IOnAnimateHandler
{
    void OnAnimate();
}

public interface IClipComponent
{
    void PlayClip(string name);
}

public static class ClipComponent
{
    /// <summary>Plays the animations and sounds that the object's components have under this name.</summary>
    public static void PlayClip(this IInScene? target, string? name)
    {
        if (string.IsNullOrEmpty(name))
            return;
        foreach (var player in target.GetAll<IClipComponent>())
            player.PlayClip(name);
    }
}

/// <summary>Plays one of its named clips at a time. In a game world (<see cref="Space"/>), it runs by the clock of that world.</summary>
public class ContentAnimator : BaseBehaviour, IClipComponent, SpaceTime.ISensitiveComponent
{
    public sealed class NamedClip
    {
        public string name = "";
        public bool reverse;
        public Clip? clip;
    }

    public bool ignoreTimeScale;
    public List<NamedClip> clips = [];
    public float TimeScale = 1;
    public Action? OnDisableEvent;

    ClipPlayback? state;
    ClipPlayback? _ended;
    SpaceTime? time;
    IOnAnimateHandler[]? onAnimateHandlersCache;

    public virtual void OnChangeTime(SpaceTime? time) => this.time = time;

    public bool GetClip(string name, [NotNullWhen(true)] out NamedClip? clip)
    {
        foreach (var candidate in clips)
        {
            if (candidate.name == name && candidate.clip)
            {
                clip = candidate;
                return true;
            }
        }
        clip = null;
        return false;
    }

    public bool HasClip(string name) => GetClip(name, out _);

    /// <summary>Starts the clip with this name. If there is none, the current clip goes on.</summary>
    public virtual void Play(string name)
    {
        if (GetClip(name, out var clip))
            state = new ClipPlayback(clip, clip.clip!.Wrap);
    }

    public void Play(string name, WrapMode wrapMode, float timeScale = 1, float timeOffset = 0)
    {
        if (!GetClip(name, out var clip))
            return;

        // Reuses the playback that ended last, so that a clip that is played again and again allocates no memory.
        if (timeScale == 1 && timeOffset == 0 && _ended?.Restart(clip, wrapMode) == true)
            (state, _ended) = (_ended, null);
        else
            state = new ClipPlayback(clip, wrapMode, timeOffset - MathF.Floor(timeOffset)) { timeScale = timeScale };
    }

    void IClipComponent.PlayClip(string name) => Play(name);

    public void Stop() => state = null;

    public void Stop(string name)
    {
        if (IsPlaying(name))
            Stop();
    }

    public bool IsPlaying() => state is not null;

    public bool IsPlaying(string name) => state?.name == name;

    /// <summary>Stops a repeating clip when it next reaches its end.</summary>
    public void Complete() => state?.Complete();

    public void Complete(string name)
    {
        if (IsPlaying(name))
            Complete();
    }

    public void CompleteAndPlay(string name)
    {
        if (!IsPlaying(name))
        {
            Play(name);
            return;
        }
        Complete();
        WaitPlaying().ContinueWith(() => Play(name)).Run();
    }

    public void Rewind(string name) => Pose(name, 0);

    public void RewindEnd(string name) => Pose(name, 1);

    public IEnumerator WaitPlaying() => new WaitWhile(() => state is not null && IsShown);

    public IEnumerator PlayAndWait(string name)
    {
        Play(name);
        while (state is not null && IsShown)
            yield return null;
    }

    public IEnumerator CompleteAndWait(string name)
    {
        Complete(name);
        while (IsPlaying(name) && IsShown)
            yield return null;
    }

    public void SendOnAnimate()
    {
        foreach (var handler in onAnimateHandlersCache ?? FindHandlers())
            handler.OnAnimate();
    }

    public void Sample()
    {
        if (!Enabled || state is not { } playing)
            return;

        var step = time?.Delta ?? (ignoreTimeScale ? Time.UnscaledDelta : Time.Delta);
        // The call of Next raises the clip's events. If one of them starts another clip, that clip must go on.
        if (!playing.Next(Object, step * MathF.Max(TimeScale, 0)) && state == playing)
            (state, _ended) = (null, playing);
        SendOnAnimate();
    }

    protected override void OnUpdate() => Sample();

    protected override void OnLateUpdate()
    {
        if (state is null)
        {
            onAnimateHandlersCache = null;
            return;
        }

        // A routine may have started the clip after this frame's OnUpdate. Without this, the object would be drawn once in its old pose.
        if (!state.hasPosed)
            state.Pose(Object);
        onAnimateHandlersCache ??= FindHandlers();
        SendOnAnimate();
    }

    protected override void OnDisabled() => OnDisableEvent?.Invoke();

    // First checks whether there is any handler. Most objects have none, and no list is allocated for them.
    IOnAnimateHandler[] FindHandlers() =>
        Object.GetInChildren<IOnAnimateHandler>() is null ? [] : [.. Object.GetAllInChildren<IOnAnimateHandler>()];

    bool IsShown => !IsDestroyed && Object.ActiveInHierarchy;

    void Pose(string name, float share)
    {
        if (!GetClip(name, out var clip))
            return;
        state = null;
        new ClipPlayback(clip, WrapMode.Once, share).Pose(Object);
        SendOnAnimate();
    }
}
