/*
 * Counts lives, takes one when a level is lost and gives them back over time. The state is in
 * LifeSystemData, a module of the save file, so changes to it must be followed by SetDirty.
 * Initialize settles what the last session left behind and starts the Recover coroutine, which
 * calls Normalize once a second until the lives are full. BurnLife starts it again when needed.
 */
using System.Collections;

namespace ZMatchThree.Meta;

/// <summary>
/// The player's lives. <see cref="LockLife"/> puts a life at stake, and <see cref="BurnLife"/> takes it. Lives come back one by one, even
/// while the app is closed.
/// </summary>
public sealed class LifeSystem : Integration
{
    public int lifeCount = 5;
    public TimeSpan lifeRecoveryTimeSpan = TimeSpan.FromMinutes(20);

    /// <summary>
    /// True while the Recover coroutine runs, so that StartRecovery doesn't start another.
    /// IsRecovering instead tells whether the saved data has a wait in progress.
    /// </summary>
    bool recovering;

    public LifeSystemData data => PlayerData.life;

    public bool IsRecovering => data.count < lifeCount && data.IsRecovering;

    /// <summary>
    /// Chosen at the first use and then kept, so an integration that becomes active later isn't
    /// noticed.
    /// </summary>
    ITimeProvider timeProvider =>
        field ??= storage.GetItem<ITimeProvider>(provider => provider is Integration { active: true }) ?? new SystemTimeProvider();

    /// <summary>
    /// Null as long as the provider has no time yet. The methods below then treat the remaining
    /// times as zero, and no life is added.
    /// </summary>
    DateTime? Now => timeProvider.HasTime ? timeProvider.UTCNow : null;

    /// <summary>
    /// Uses total hours, so 26 h 5 min 3 s gives 26:05:03. Below one hour that part is left out:
    /// 05:03.
    /// </summary>
    public static string TimeSpanToString(TimeSpan span) =>
        (span.TotalHours >= 1 ? $"{(int)span.TotalHours}:" : "") + $"{span.Minutes:D2}:{Math.Max(span.Seconds, 1):D2}";

    public override string GetName() => "Life System";

    public override void Initialize()
    {
        if (data.count < 0)
            SetFull();
        // If the app ended in the middle of a level, the life at stake in that level is lost.
        BurnLife();
        // BurnLife returns early if no life was at stake, so recovery has to be started here too.
        StartRecovery();
    }

    public bool HasLife() => HasInfiniteLife() || data.count > 0;

    public bool HasInfiniteLife() => GetInfiniteLifeTime() > TimeSpan.Zero;

    /// <summary>
    /// The subtraction binds tighter than ??, so an unknown time gives zero. Once the end has
    /// passed, the result is negative.
    /// </summary>
    public TimeSpan GetInfiniteLifeTime() => data.infiniteLifeEnd - Now ?? TimeSpan.Zero;

    public TimeSpan GetRecoveringTime() => IsRecovering ? data.lastBurn + lifeRecoveryTimeSpan - Now ?? TimeSpan.Zero : TimeSpan.Zero;

    /// <summary>
    /// With a wait of 20 minutes and 15 left, this is 1 - 0.75 = 0.25. Without the check of Now, an
    /// unknown time would look like a finished wait.
    /// </summary>
    public float GetRecoveringProgress() => IsRecovering && Now is not null ? 1 - (float)(GetRecoveringTime() / lifeRecoveryTimeSpan) : 0;

    public void LockLife() => SetLock(true);

    public void UnlockLife() => SetLock(false);

    /// <summary>
    /// Does nothing unless LockLife came first, so a second call can't take another life. During
    /// infinite life, only the lock is removed.
    /// </summary>
    public void BurnLife()
    {
        if (!data.lifeLock)
            return;
        if (!HasInfiniteLife() && data.count > 0)
            data.count--;
        // This also marks the data as changed, which saves the new count.
        UnlockLife();
        StartRecovery();
    }

    /// <summary>
    /// Sets the count rather than adding to it, so lives beyond lifeCount are lost.
    /// </summary>
    public void SetFull()
    {
        data.count = lifeCount;
        data.lastBurn = default;
        data.SetDirty();
    }

    /// <summary>Adds lives, even beyond <see cref="lifeCount"/>.</summary>
    public void AddLife(int n)
    {
        if (n <= 0)
            return;

        // Below the limit, lastBurn stays, so the time already waited for the next life still
        // counts.
        if ((data.count += n) >= lifeCount)
            data.lastBurn = default;
        data.SetDirty();
    }

    public void AddInfiniteLife(TimeSpan span)
    {
        if (span <= TimeSpan.Zero || Now is not { } now)
            return;

        // Extends a span that is still running: 30 minutes left plus 60 gives 90. Otherwise the
        // new span starts now.
        data.infiniteLifeEnd = (HasInfiniteLife() ? data.infiniteLifeEnd : now) + span;
        PlayerData.SetDirty();
    }

    public IEnumerator DebugLogic()
    {
        const string group = "Lives";
        DebugPanel.Log("Recover", group, SetFull);
        DebugPanel.Log("Infinite for 1 min", group, () => AddInfiniteLife(TimeSpan.FromMinutes(1)));
        DebugPanel.Log("Infinite for 1 hour", group, () => AddInfiniteLife(TimeSpan.FromHours(1)));
        while (DebugPanel.IsActive)
        {
            DebugPanel.Log("Life Recovering", group, !IsRecovering ? "No" : Now is null ? "Wait" : $@"{GetRecoveringTime():hh\:mm\:ss}");
            DebugPanel.Log("Life Count", group, $"{data.count}/{lifeCount}");
            DebugPanel.Log("Life Lock", group, data.lifeLock);
            yield return new WaitTimeSpan(1);
        }
    }

    /// <summary>
    /// Adds the lives that have come back by the given time. If the clock was set back, the wait for the next life starts again.
    /// </summary>
    public void Normalize(LifeSystemData data, DateTime currentTimeUTC)
    {
        // A wait starts here after the first loss from full lives. With lastBurn left at its
        // default, the loop below would refill everything at once.
        if (data.count < lifeCount && (!data.IsRecovering || data.lastBurn > currentTimeUTC))
            data.lastBurn = currentTimeUTC;
        // Moves lastBurn by whole waits to keep the remainder. With 2 of 5 lives, lastBurn 12:00,
        // 20 minutes per life and 12:50 now, the count becomes 4 and lastBurn 12:40.
        for (; data.count < lifeCount && currentTimeUTC - data.lastBurn >= lifeRecoveryTimeSpan; data.count++)
            data.lastBurn += lifeRecoveryTimeSpan;
        if (data.count >= lifeCount)
            data.lastBurn = default;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("lifeCount", lifeCount);
        writer.Write("lifeRecoveryTimeSpan", lifeRecoveryTimeSpan);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("lifeCount", ref lifeCount);
        reader.Read("lifeRecoveryTimeSpan", ref lifeRecoveryTimeSpan);
    }

    [ReferenceValueLoader]
    static void AddReferences()
    {
        if (Get<LifeSystem>() is not { } lives)
            return;

        ReferenceValues.Add("Lives", () => lives.data.count);
        ReferenceValues.Add("LiveSlots", () => lives.lifeCount);
    }

    void SetLock(bool staked)
    {
        data.lifeLock = staked;
        data.SetDirty();
    }

    void StartRecovery()
    {
        if (!recovering && data.count < lifeCount)
            Recover().Run();
    }

    IEnumerator Recover()
    {
        recovering = true;
        while (true)
        {
            // Compared after Normalize, so that the file isn't marked as changed every second.
            var before = (data.count, data.lastBurn);
            if (Now is { } now)
                Normalize(data, now);
            if (before != (data.count, data.lastBurn))
                data.SetDirty();
            if (data.count >= lifeCount)
                break;
            yield return new WaitTimeSpan(1);
        }
        recovering = false;
    }
}

public sealed class RefuelLivesStorePackItem : Zentro.Store.StorePackItem
{
    /// <summary>
    /// Also true without a LifeSystem, as Redeem would have no effect then.
    /// </summary>
    public override bool Has() => Integration.Get<LifeSystem>() is not { } lives || lives.data.count >= lives.lifeCount;

    public override void Redeem() => Integration.Get<LifeSystem>()?.SetFull();
}

public sealed class LifeSystemData : GameData.Module
{
    /// <summary>The number of lives; -1 until the first launch has set it.</summary>
    public int count = -1;

    /// <summary>
    /// Saved with the rest, so that the next launch can tell that a life was at stake.
    /// </summary>
    public bool lifeLock;
    /// <summary>
    /// When the current wait began, in UTC. The default value means that no wait is running.
    /// </summary>
    public DateTime lastBurn;
    public DateTime infiniteLifeEnd;

    public bool IsRecovering => lastBurn.Ticks != 0;

    public override void Serialize(Writer writer)
    {
        writer.Write("count", count);
        writer.Write("lifeLock", lifeLock);
        writer.Write("lastBurn", lastBurn);
        writer.Write("infiniteLifeEnd", infiniteLifeEnd);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("count", ref count);
        reader.Read("lifeLock", ref lifeLock);
        reader.Read("lastBurn", ref lastBurn);
        reader.Read("infiniteLifeEnd", ref infiniteLifeEnd);
    }
}
