/*
 * Checks the order of the kit's launch by letting its hooks write words into the static Trace.
 * Launch subscribes to the events and starts a KitHost; the OnLaunch methods and the Modifier are
 * found through the registered assembly. Isolated.Run gives each launch its own static state, so
 * Trace starts empty, while the save folder is shared on purpose.
 */
using System.Collections;
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class LaunchTests
{
    static readonly List<string> Trace = [];
    static bool _slowStepFails;

    [Fact]
    public void The_kit_launches_in_order_shows_the_default_page_and_counts_its_launches()
    {
        using var folder = new ScratchFolder();
        // The second run finds the save of the first. It therefore counts 2 launches and raises no
        // "first" event.
        foreach (var run in new[] { 1, 2 })
        {
            var (launch, home) = (run, folder.Path);
            Isolated.Run(() =>
            {
                using var host = Launch(home);
                // "post" is the last word of a complete launch, so the trace can be compared once
                // it is there.
                host.Until(() => Trace.Contains("post"));

                var events = launch == 1 ? "first launch focus resize" : "launch focus resize";
                Assert.Equal($"before scheduler pre slow:saved +3 page:Loading next {events} post", string.Join(' ', Trace));
                Assert.Equal(launch, Zentro.App.data.GetModule<Zentro.App.Data>().LaunchCount);
                Assert.Empty(host.Errors);
            });
        }
    }

    [Fact]
    public void A_step_that_fails_ends_the_launch() => Isolated.Run(() =>
    {
        // Set inside Isolated.Run, where the launch reads it.
        _slowStepFails = true;
        using var host = Launch(home: null);
        host.Pass(1);

        // Neither the page nor the later steps may follow the broken one.
        Assert.Equal("before scheduler pre slow:saved", string.Join(' ', Trace));
        Assert.Contains("broken step", Assert.Single(host.Errors));
    });

    static KitHost Launch(string? home)
    {
        // Has to come before the host is created, because its constructor already runs the launch.
        // The same holds for the subscriptions below.
        Types.Register(typeof(LaunchTests).Assembly);
        GlobalCoroutine.OnGlobalCoroutineStartedEvent += () =>
            Trace.Add(GlobalCoroutine.Instance.IsInitialized ? "scheduler" : "too early");
        Zentro.App.onFirstLaunch += () => Trace.Add("first");
        Zentro.App.onLaunch += () => Trace.Add("launch");
        Zentro.App.onFocus += () => Trace.Add("focus");
        Zentro.App.onScreenResize += () => Trace.Add("resize");
        return new KitHost(_ => Page.onShow += page => Trace.Add($"page:{page.ID}"), home);
    }

    [OnLaunch(5)]
    static void Next() => Trace.Add("next");

    [OnLaunch(-101)]
    static IEnumerator Slow()
    {
        Trace.Add(Zentro.App.data is null ? "slow:no save yet" : "slow:saved");
        var began = Time.Frame;
        for (var i = 0; i < 3; i++)
            yield return null;
        // The exception is thrown before Add is called, so a failing step leaves no word of its
        // own.
        Trace.Add(_slowStepFails ? throw new InvalidOperationException("broken step") : $"+{Time.Frame - began}");
    }

    public sealed class Modifier : OnLaunchModifier
    {
        public override void BeforeSceneLoaded() => Trace.Add("before");

        /// <summary>
        /// The word is added only after the base routine has finished.
        /// </summary>
        public override IEnumerator PreLoad() => base.PreLoad().ContinueWith(() => Trace.Add("pre"));

        public override IEnumerator PostLoad() => base.PostLoad().ContinueWith(() => Trace.Add("post"));
    }
}
