/*
 * Keeps a UTC time that comes from a server and is carried forward with the device's clock.
 * Initialize starts the coroutine Keeping, which in each frame either adds the elapsed time or
 * waits for Requesting to get a new time, and then runs the due tasks. The time is unknown during
 * a request, so users must check HasTime each time and not just once. If the integration isn't
 * active, the loop doesn't start and scheduled tasks stay waiting.
 */
using System.Collections;

namespace Zentro;

/// <summary>
/// A clock that the player can't set. It gets the time from a time server, and asks again whenever the device's clock jumps.
/// </summary>
public sealed partial class TrueTime : Integration, ITimeProvider
{
    readonly record struct ScheduledTask(Action action, DateTime time);

    const float RetrySeconds = 20;

    /// <summary>
    /// A longer gap between two frames counts as a jump of the device's clock. A shorter step
    /// forward counts as time that has passed.
    /// </summary>
    static readonly TimeSpan LongestTick = TimeSpan.FromSeconds(6);

    public List<NTPServer> servers = [];
    public TimeSpan debugTimeOffset;
    public Action? onGetTime;

    readonly List<ScheduledTask> tasks = [];
    DateTime? utcNow;
    bool needToRequest = true;

    public bool HasTime => utcNow.HasValue;

    public DateTime UTCNow => utcNow ?? throw new InvalidOperationException("Current time is unknown. NTP servers are not avaliable.");

    public DateTime Now => UTCNow + Zone;

    /// <summary>
    /// The device's offset from UTC, read at the start of each request and kept until the next one.
    /// </summary>
    public TimeSpan Zone { get; private set; }

    public override string GetName() => "True Time";

    public override void Initialize()
    {
        if (!active)
            return;

        App.onFocus += () => needToRequest = true;
        Keeping().Run();
    }

    /// <summary>Runs the action as soon as the current time is known and has reached <paramref name="time"/>.</summary>
    public void Schedule(Action? action, DateTime time)
    {
        // Tasks are kept only in memory and aren't serialized, so they must be scheduled again
        // after a restart. A time in the past is allowed: the task runs in the loop's next pass
        // with a known time.
        if (action is not null)
            tasks.Add(new ScheduledTask(action, time));
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("debugTimeOffset", debugTimeOffset);
        writer.Write("servers", servers);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("debugTimeOffset", ref debugTimeOffset);
        servers = [.. reader.ReadCollection<NTPServer>("servers").NotNull()];
    }

    IEnumerator Keeping()
    {
        var lastTick = Clock.UtcNow;
        while (true)
        {
            var elapsed = Clock.UtcNow - lastTick;
            if (needToRequest || elapsed < TimeSpan.Zero || elapsed >= LongestTick)
            {
                yield return Requesting();
                // Measures from here on, so that the time spent waiting for the request isn't
                // added to the server's time.
                lastTick = Clock.UtcNow;
            }
            else
                (utcNow, lastTick) = (utcNow + elapsed, lastTick + elapsed);

            RunDueTasks();
            LogToPanel();
            yield return null;
        }
    }

    IEnumerator Requesting()
    {
        utcNow = null;
        Zone = Clock.Provider.GetLocalNow().Offset;
        UIRefresh.Invoke();
        while (true)
        {
            LogToPanel();
            // The background thread works on a copy, because the main thread may change the list
            // meanwhile. The servers are asked one after another, and those after the first answer
            // aren't asked at all. Each round copies the list anew, so a server added later is
            // included in the next try.
            var asked = servers.ToArray();
            var request = Background.Run(() => asked.Select(server => server.GetTime()).FirstOrDefault(time => time.HasValue));
            yield return request;
            if ((utcNow = request.Result) is not null)
                break;

            Log.Info("All NTP servers are not avaliable");
            yield return new Wait(RetrySeconds);
        }

        needToRequest = false;
        Guarded.Each(onGetTime);
        UIRefresh.Invoke();
    }

    // The loop runs only as often as there are tasks at its start. So a task that another task schedules waits for the next frame.
    void RunDueTasks()
    {
        // The index moves on only past tasks that stay. With due, waiting, due, it runs the task
        // at 0, skips the one now at 0, and runs the one at 1.
        for (var (index, left) = (0, tasks.Count); left > 0; left--)
        {
            var task = tasks[index];
            // A comparison with null is false and would run the task at once, so this method may
            // be called only while utcNow is known.
            if (task.time > utcNow)
            {
                index++;
                continue;
            }

            // Removed before it runs, so that changes the action makes to the list can't shift the
            // wrong task to this index.
            tasks.RemoveAt(index);
            Guarded.Each(task.action);
        }
    }

    void LogToPanel()
    {
        const string group = "True Time", unknown = "Is Unknown";
        if (!DebugPanel.IsActive)
            return;

        DebugPanel.Log("Current Time UTC", group, HasTime ? UTCNow : unknown);
        DebugPanel.Log("Current Time", group, HasTime ? Now : unknown);
        DebugPanel.Log("Current Time Zone", group, Zone);
        DebugPanel.Log("Debug Time Offset", group, debugTimeOffset);
    }
}
