/*
 * Compares one scheduler update over coroutines that each wait with a plain loop that advances as
 * many wait objects directly.
 */
using System.Collections;
using Zentro;

namespace Gemtide.Bench;

/// <summary>Measures one pass of the scheduler over 10,000 routines that are all waiting.</summary>
public sealed class WaitingRoutines : Figure
{
    const int Count = 10_000;

    public override IEnumerable<Row> Measure()
    {
        var core = new CoroutineCore();
        var bare = new IEnumerator[Count];
        for (var i = 0; i < Count; i++)
            core.Run(Waiting());
        for (var i = 0; i < Count; i++)
            bare[i] = new Wait(1000);

        var costs = Compare(() => core.Update(), () => Array.ForEach(bare, static wait => wait.MoveNext()));
        const string what = "10,000 waiting routines, one pass";
        return
        [
            new Row(what, "ms", costs[0].Milliseconds, "budget", 0.5),
            new Row(what, "ms", costs[0].Milliseconds, "bare loop over the waits", costs[1].Milliseconds, Most: null),
            new Row(what, "bytes", costs[0].Bytes, "nothing", 0),
        ];
    }

    static IEnumerator Waiting()
    {
        // The wait has to outlast the measurement, because a routine that ends would leave the
        // scheduler less to do.
        yield return new Wait(1000);
    }
}
