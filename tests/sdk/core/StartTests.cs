/*
 * Checks how the SDK and its CoreInitializer start, fail, stop and start again. The first two
 * tests run the whole SDK through SdkHost. The last one gives a CoreInitializer small services
 * nested in this class, which write "+Name" on starting and "-Name" on stopping into the static
 * Story, so that the order can be compared as one string.
 */
using Pelagon.Engine;
using Pelagon.Firebase;
using Pelagon.Initialization;
using Pelagon.StandIns;

namespace Pelagon.Tests;

public class StartTests
{
    /// <summary>
    /// Shared by all cases of the theory, which must clear it before use.
    /// </summary>
    static readonly List<string> Story = [];

    /// <summary>
    /// Makes INeeded the identity under which Needed and Twin are registered, so a core that is
    /// given both is refused with an error naming the two.
    /// </summary>
    [ServiceIdentifyingType]
    public interface INeeded : ICoreService;

    [Fact]
    public void Every_shipped_service_starts_without_a_warning_and_two_restarts_double_nothing() => Isolated.Run(() =>
    {
        var complaints = new List<string>();
        // Subscribed before the SdkHost is made, so that warnings and errors from the first start
        // are caught too.
        Gemtide.Engine.Log.Written += line => complaints.AddRange(line.Type == LogType.Log ? [] : [line.Text]);
        using var sdk = new SdkHost();
        var objects = Scene.Roots.Select(root => root.Name).Order().ToList();
        var oldHost = Core.SceneComponentHost!;
        // The delay of 0.2 seconds is still pending when the restarts come. Had it survived them,
        // Pass(1) would be long enough for it to add its complaint.
        oldHost.InvokeAfter(() => complaints.Add("A delay has outlived the SDK."), 0.2f);

        sdk.Restart();
        sdk.Restart();
        sdk.Pass(1);

        Assert.True(Core.IsInitialized && ConfigTools.IsHashValid);
        Assert.Empty(complaints);
        Assert.Equal(objects, Scene.Roots.Select(root => root.Name).Order());
        Assert.NotSame(oldHost, Core.GetService<ISceneComponentHostService>());
        Assert.Single(sdk.Log, line => line.Contains("Attribution stand-in: started"));
        Assert.Equal(["no_tablet", "ad_fill"], sdk.Events("Analytics"));
    });

    [Fact]
    public void A_failed_start_is_told_to_every_listener_and_can_be_tried_again() => Isolated.Run(() =>
    {
        var heard = new List<string>();
        // This listener throws and is registered first, so "failed" is heard only if one
        // listener's exception does not keep the event from the next.
        Core.InitializationFailed += () => throw new InvalidOperationException("careless listener");
        Core.InitializationFailed += () => heard.Add("failed");
        Core.InitializationSucceeded += () => heard.Add("succeeded");
        // The listeners above must be in place by now, because making the SdkHost already starts
        // the SDK.
        using var sdk = new SdkHost(before: () => LocalAnalytics.Dependencies = DependencyStatus.Unavailable);
        Assert.Contains(sdk.Errors, error => error.EndsWith("failed to initialize is 'Pelagon.Firebase.FirebaseService'"));

        LocalAnalytics.Dependencies = DependencyStatus.Available;
        sdk.Start();

        Assert.Equal(["failed", "succeeded"], heard);
        // A second root of this name would be a leftover of the failed attempt.
        Assert.Single(Scene.Roots, root => root.Name == "SceneComponentHost");
        Assert.NotNull(Core.GetService<IFirebaseService>()!.AppInstanceId);
    });

    /// <summary>
    /// Names are given out of order on purpose: "Needy Needed Early" must start as Early, Needed,
    /// Needy and stop in reverse. A result of null means that the callback is never called, as with
    /// the cycle, which is found before anything starts. In "Early Refusing Needed", Needed leaves
    /// no trace because the start ends at Refusing.
    /// </summary>
    [Theory]
    [InlineData("Needy Needed Early", true, "+Early +Needed +Needy -Needy -Needed -Early", null)]
    [InlineData("Needy", false, "", "Missing required services: 'Pelagon.Tests.StartTests+INeeded'.")]
    [InlineData("Needy Needed Twin", false, "", "'Needed - TypeCoreServiceInitializer', 'Twin - TypeCoreServiceInitializer', ")]
    [InlineData("Early Selfish", null, "", "Cyclic dependency found on item 'Selfish - TypeCoreServiceInitializer'")]
    [InlineData("Early Refusing Needed", false, "+Early -Early", "failed to initialize is 'Pelagon.Tests.StartTests+Refusing'")]
    [InlineData("Early Throwing Needed", false, "+Early -Early", "broken service")]
    [InlineData("Forgiven Harmless Early", true, "+Early -Early", "broken service")]
    public void Services_start_in_order_and_whatever_has_started_is_stopped(string names, bool? result, string story, string? error)
    {
        using var host = new TestHost();
        Story.Clear();
        ConfigTools.LoadConfig(forceReload: true).Update(Json.GetPropertyTreeFromJson(
            """{"servicesFacade":{"ignoredInitializationFailureTypes":["Pelagon.Tests.StartTests+Forgiven"]}}"""));
        var core = new CoreInitializer(typeof(OwnCore), names.Split(' ').Select(name => typeof(StartTests).GetNestedType(name)!));

        // The second round proves that a core can be used again after Deinitialize, whether or not
        // its start succeeded.
        for (var round = 0; round < 2; round++)
        {
            bool? reported = null;
            Guarded.Each(() => core.Initialize(succeeded => reported = succeeded));
            host.Step(3);
            Assert.Equal((result, result == true), (reported, core.IsInitialized));
            core.Deinitialize(null);
            Assert.Equal((false, null, null), (core.IsInitializing, core.GetService<ICoreService>(), OwnCore.Config));
        }

        // Two rounds must tell the same story twice. Trim reduces the single blank left by an
        // empty story to an empty string.
        Assert.Equal($"{story} {story}".Trim(), string.Join(' ', Story));
        // With no error expected, Contains("") is true for any line, so the check then demands
        // that no error at all was logged.
        Assert.Equal(error != null, host.Errors.Any(line => line.Contains(error ?? "")));
    }

    /// <summary>
    /// Only the type is handed to CoreInitializer. Its Config must be null again once the core is
    /// deinitialized.
    /// </summary>
    public static class OwnCore
    {
        public static Config? Config { get; set; }
    }

    public abstract class Told : CoreService
    {
        protected override void Initialize() => Story.Add($"+{GetType().Name}");

        protected override void Deinitialize() => Story.Add($"-{GetType().Name}");
    }

    public sealed class Early : Told;

    /// <summary>
    /// This sets an order but no requirement: Needed also starts in cases where Selfish or Early is
    /// absent.
    /// </summary>
    [InitializeAfterServices(typeof(Early), typeof(Selfish))]
    public sealed class Needed : Told, INeeded;

    public sealed class Twin : Told, INeeded;

    [RequiredServices(typeof(INeeded))]
    public sealed class Needy : Told;

    [RequiredServices(typeof(Selfish))]
    public sealed class Selfish : Told;

    /// <summary>
    /// Throws before anything is added to Story. No "-Harmless" is expected either, since a service
    /// that failed to start is not stopped. Without the attribute that Throwing carries, the
    /// failure is logged but the start still succeeds.
    /// </summary>
    public class Harmless : Told
    {
        protected override void Initialize() => throw new InvalidOperationException("broken service");
    }

    [ServiceInitializationConfiguration(true)]
    public sealed class Throwing : Harmless;

    [ServiceInitializationConfiguration(true)]
    public class Refusing : AsyncCoreService
    {
        /// <summary>
        /// The refusal is posted and so comes after Initialize has returned, which is why the
        /// theory steps the host before it reads the result.
        /// </summary>
        protected override void Initialize(Action<bool> callback) => MainThread.Post(() => callback(false));

        protected override void Deinitialize(Action callback) => callback();
    }

    /// <summary>
    /// Refuses like its base, but the theory's configuration lists it among the ignored failures,
    /// so the start goes on.
    /// </summary>
    public sealed class Forgiven : Refusing;
}
