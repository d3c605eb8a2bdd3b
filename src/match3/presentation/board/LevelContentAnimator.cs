using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// Plays the animation clips of a <see cref="LevelContent"/>, with their sounds. Clips are queued as layers, and the layer with the lowest
/// priority number plays first.
/// </summary>
public sealed class LevelContentAnimator
{
    public interface IAnimationLayer
    {
        int priority { get; }
        bool isComplete { get; }

        IEnumerator Play(LevelContentAnimator lca, Func<bool> isBroken);
        void Stop();
    }

    /// <summary>One clip. Once it has begun, neither <see cref="Stop"/> nor another layer ends it early.</summary>
    public sealed class OneShotLayer(string? clip) : IAnimationLayer
    {
        public readonly string? clip = clip;

        public int priority => 999;

        public bool isComplete { get; set; }

        public IEnumerator Play(LevelContentAnimator lca, Func<bool> isBroken)
        {
            if (lca.Begin(clip, WrapMode.Once))
                yield return lca.WaitClip(clip);
            isComplete = true;
        }

        public void Stop() { }
    }

    /// <summary>
    /// An opening clip, a looping one and a closing one. If a layer with a lower priority number is queued meanwhile, this one closes
    /// early, and starts over afterwards.
    /// </summary>
    public sealed class OpenLoopCloseLayer(string? open, string? loop, string? close, int priority) : IAnimationLayer
    {
        bool toComplete;

        public int priority { get; } = priority;

        public bool isComplete { get; private set; }

        public IEnumerator Play(LevelContentAnimator lca, Func<bool> isBroken)
        {
            if (lca.Begin(open, WrapMode.Once))
                yield return lca.WaitClip(open);

            var looping = !toComplete && lca.Begin(loop, WrapMode.Loop);

            // This doesn't use IsShowing, which is false while the body is hidden. With IsShowing, the wait would then end at once, and
            // this layer would start over in every frame.
            while (!toComplete && !isBroken() && (!looping || lca.animator?.IsPlaying(loop!) == true))
                yield return null;

            if (looping && lca.IsShowing(loop))
                yield return lca.FinishLoop(loop);
            else if (looping)
                lca.animator?.Stop(loop!);

            if (lca.Begin(close, WrapMode.Once))
                yield return lca.WaitClip(close);
            isComplete = toComplete;
        }

        public void Stop() => toComplete = true;
    }

    const float hurry = 12;

    public PuzzleSimulation simulation = new GeneralPuzzleSimulation();

    readonly LevelContent levelContent;
    readonly List<IAnimationLayer> layers = [];
    ContentAnimator? animator;
    ContentSound? sound;
    CoroutineCore.Routine? logic;
    IAnimationLayer? currentlayer;
    string? _idleClip;

    public LevelContentAnimator(LevelContent levelContent)
    {
        this.levelContent = levelContent;
        if (!levelContent.body)
            return;

        animator = levelContent.body.Get<ContentAnimator>();
        sound = levelContent.body.Get<ContentSound>();
        animator?.OnDisableEvent += StopAllImmediate;
    }

    bool CanAnimate => animator is not null && simulation.AllowAnimations();

    /// <summary>Stops using the body, because another content may get it next.</summary>
    public void Release()
    {
        StopAllImmediate();
        animator?.OnDisableEvent -= StopAllImmediate;
        animator = null;
        sound = null;
    }

    public bool HasClip(string? clipName) => !string.IsNullOrEmpty(clipName) && animator is not null && animator.HasClip(clipName);

    public bool IsPlaying() => layers.Count > 0;

    /// <summary>
    /// Whether the clip is playing on a visible body. A hidden body isn't animated, so a wait for its clip would never end.
    /// </summary>
    public bool IsShowing(string? clip) => animator is not null && animator.IsPlaying(clip!) && animator.Object.ActiveInHierarchy;

    public void PlaySound(string? clipName)
    {
        if (!string.IsNullOrEmpty(clipName) && simulation.AllowSounds())
            sound?.Play(clipName);
    }

    public void RewindEnd(string clipName) => animator?.RewindEnd(clipName);

    /// <summary>Plays a clip outside of the queue if nothing else is playing. The next queued layer cuts it short.</summary>
    public void PlayIfIdle(string clipName)
    {
        if (!IsPlaying() && animator?.IsPlaying() == false && Begin(clipName, WrapMode.Once))
            _idleClip = clipName;
    }

    public OneShotLayer? PlayClip(string? clipName)
    {
        PlaySound(clipName);
        if (!CanAnimate)
            return null;

        if (currentlayer is OneShotLayer { isComplete: false } playing && playing.clip == clipName)
            return playing;

        return Enqueue(new OneShotLayer(clipName));
    }

    public IEnumerator PlayClipAndWait(string? clipName)
    {
        var layer = PlayClip(clipName);
        while (layer is { isComplete: false } && (layer == currentlayer || layers.Contains(layer)))
            yield return null;
    }

    public OpenLoopCloseLayer? PlayOpenLoopClose(string? openClip, string? loopClip, string? closeClip, int priority) =>
        CanAnimate ? Enqueue(new OpenLoopCloseLayer(openClip, loopClip, closeClip, priority)) : null;

    public void Stop(IAnimationLayer? layer)
    {
        if (layer is not null && layers.Remove(layer))
            layer.Stop();
    }

    public IEnumerator StopAndWait(IAnimationLayer? layer)
    {
        Stop(layer);
        while (layer is { isComplete: false } && layer == currentlayer)
            yield return null;
    }

    public IEnumerator StopAllAndWait()
    {
        StopLayers();
        return StopAndWait(currentlayer);
    }

    public void StopAllImmediate()
    {
        StopLayers();
        animator?.Stop();
        logic?.Destroy();
        logic = null;
        currentlayer = null;
    }

    void StopLayers()
    {
        foreach (var layer in layers)
            layer.Stop();
        layers.Clear();
    }

    T Enqueue<T>(T layer) where T : IAnimationLayer
    {
        var place = layers.Count;
        while (place > 0 && layers[place - 1].priority > layer.priority)
            place--;
        layers.Insert(place, layer);

        if (_idleClip is not null && animator!.IsPlaying(_idleClip))
            animator.RewindEnd(_idleClip);
        _idleClip = null;

        logic ??= Logic().Run(levelContent.field?.coroutine);
        return layer;
    }

    IEnumerator Logic()
    {
        while (layers.Count > 0)
        {
            if (animator?.IsPlaying() == true && animator.Object.ActiveInHierarchy)
            {
                animator.Complete();
                yield return null;
                continue;
            }

            var layer = currentlayer = layers[0];
            yield return layer.Play(this, () => layers.Count == 0 || layers[0] != layer);
            if (layer.isComplete)
                layers.Remove(layer);
            currentlayer = null;
        }
        logic = null;
    }

    bool Begin(string? clip, WrapMode wrap)
    {
        if (!HasClip(clip))
            return false;

        PlaySound(clip);
        if (!CanAnimate)
            return false;

        animator!.Play(clip!, wrap);
        return true;
    }

    // Plays the current round of the loop to its end, faster if another layer is waiting.
    IEnumerator FinishLoop(string? clip)
    {
        var (player, speed) = (animator!, animator!.TimeScale);
        player.Complete();
        try
        {
            while (IsShowing(clip))
            {
                player.TimeScale = IsPlaying() ? speed * hurry : speed;
                yield return null;
            }
        }
        finally
        {
            player.TimeScale = speed;
        }
    }

    IEnumerator WaitClip(string? clip)
    {
        while (IsShowing(clip))
            yield return null;
    }
}
