/*
 * Supplies steps for user paths that pause, show adverts or answer a question about the player. A
 * filter starts when its input is pushed: UserPathFilter runs Logic as a coroutine and pushes
 * outputPort from OnEnd once Logic has finished. Most of the work is therefore in how long Logic
 * keeps waiting. HasAccessNode works the other way round: it runs nothing and gives its value when
 * another node pulls its output. The settings of a node are written and read under the same keys,
 * after those of the base class.
 */
using System.Collections;
using Zentro.Advertising;
using ZMatchThree.Meta;

namespace Zentro.UserPaths;

public sealed class WaitNode : UserPathFilter
{
    public float seconds = 5;

    readonly Port durationPort = new(2, "Duration (Float)", Port.Info.Input, Side.Left);

    public override IEnumerable GetPorts() => new object[] { base.GetPorts(), durationPort };

    /// <summary>
    /// A duration pulled through the port takes precedence over the field, so a node with no value
    /// at that port waits for the time in seconds, 5 by default.
    /// </summary>
    public override IEnumerator Logic() => new Wait(Pull(durationPort, out float pulled) ? pulled : seconds);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("seconds", seconds);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("seconds", ref seconds);
    }
}

/// <summary>Waits until one of its pages has been shown and the animations have ended.</summary>
public sealed class WaitPageNode : UserPathFilter
{
    public List<string> pages = [];

    public override IEnumerator Logic()
    {
        var shown = false;
        // Both the flag and the delegate belong to this run, so runs of the same node at the same
        // time don't end each other's wait. With an empty list no page matches, and the wait goes
        // on.
        Action<Page> watch = page => shown |= pages.Contains(page.ID);
        Page.onShow += watch;
        yield return new WaitWhile(() => !shown);
        // Page.onShow is static and would otherwise keep calling the delegate, and keep it alive,
        // after the wait.
        Page.onShow -= watch;
        yield return Page.WaitAnimation();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("pages", pages);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        pages = [.. reader.ReadCollection<string>("pages").NotNull()];
    }
}

/// <summary>
/// If no advert is ready, pushes <c>failedPort</c>. Otherwise tries to show one, and then pushes <c>successPort</c>, even if the attempt
/// has failed.
/// </summary>
public sealed class AdShowNode : UserPathFilter
{
    readonly Port successPort = new(2, "Success", Port.Info.Output, Side.Right);
    readonly Port failedPort = new(3, "Failed", Port.Info.Output, Side.Right);

    public override IEnumerable GetPorts() => new object[] { base.GetPorts(), successPort, failedPort };

    public override IEnumerator Logic()
    {
        if (!Adverts.IsReady(AdType.Interstitial))
        {
            // Leaving Logic here still leads to OnEnd, so outputPort is pushed after failedPort,
            // just as it is after successPort.
            Push(failedPort);
            yield break;
        }

        var waiting = true;
        // The flag is set before the call, so a callback that reports at once isn't lost. Start
        // keeps the loop waiting, and a report of another kind ends it.
        Adverts.ShowAds(callback: report => waiting = report == Adverts.Callback.Start);
        while (waiting)
            yield return null;
        Push(successPort);
    }
}

/// <summary>Waits until an interstitial can be shown, without a time limit.</summary>
public sealed class AdPreloadNode : UserPathFilter
{
    public override IEnumerator Logic()
    {
        while (!Adverts.IsReady(AdType.Interstitial))
        {
            // The preload is requested again on every pass, with a pause in between. If an advert
            // is ready at the start, the loop is skipped.
            Adverts.Preload(AdType.Interstitial);
            yield return new WaitTimeSpan(1);
        }
    }
}

public sealed class HasAccessNode : UserPathValueProvider
{
    public string? accessKey;

    public override bool TryGetValue(out object? value)
    {
        // Without a key there is no value, and the pull yields nothing. An answer of false still
        // counts as a value, because only null means that there is none.
        value = string.IsNullOrEmpty(accessKey) ? null : PlayerData.store.HasAccess(accessKey);
        return value is not null;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("accessKey", accessKey);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("accessKey", ref accessKey);
    }
}
