/*
 * Counts the player's lives in PlayerData.life and gives burnt ones back over time. LockLife
 * stakes a life; after that UnlockLife returns the stake and BurnLife takes it. Initialize has to
 * run first: it fills a new record, settles a stake left from the last run and starts recovery. A
 * single coroutine calls Normalize until the count is full, and since that works from saved times,
 * hours spent outside the game count as well.
 */
using System.Collections;

namespace ZMatchThree.Meta;

/// <summary>A life is staked on a level and burns when the level is left. Lives return one by one, also between runs.</summary>
public sealed class LifeSystem : Integration
{
    public int lifeCount = 5;
    public TimeSpan lifeRecoveryTimeSpan = TimeSpan.FromMinutes(20);

    /// <summary>
    /// True while Recover runs, so that a burn during recovery does not start a second loop.
    /// </summary>
    bool recovering;

    public LifeSystemData data => PlayerData.life;

    public override string GetName() => "Life System";

    public override void Initialize()
    {
        // Only a negative count means a new record; a saved 0 stays 0.
        if (data.count < 0)
            SetFull();
        // The app ended in the middle of a level.
        BurnLife();
        StartRecovery();
    }

    public bool HasLife() => HasInfiniteLife() || data.count > 0;

    /// <summary>
    /// The default end date lies in the past, so a new record has no infinite life.
    /// </summary>
    public bool HasInfiniteLife() => data.infiniteLifeEnd > Clock.UtcNow;

    public void LockLife() => SetLock(true);

    public void UnlockLife() => SetLock(false);

    public void BurnLife()
    {
        // BurnLife clears the lock once it has burnt, so a second call for the same level costs
        // nothing.
        if (!data.lifeLock || !HasLife())
            return;
        // During infinite life the stake is released without lowering the count.
        if (!HasInfiniteLife())
            data.count--;
        UnlockLife();
        StartRecovery();
    }

    public void SetFull()
    {
        data.count = lifeCount;
        data.lastBurn = default;
        data.SetDirty();
    }

    /// <summary>Credits the lives regained by that time; a clock set back takes none away.</summary>
    public void Normalize(LifeSystemData data, DateTime currentTimeUTC)
    {
        // Starts the countdown at the first missing life. Counting from a default lastBurn would
        // span centuries and refill everything at once.
        if (data.count < lifeCount && !data.IsRecovering)
            data.lastBurn = currentTimeUTC;
        // Moves lastBurn by whole spans, so the remainder carries over. With 20 minutes, a limit
        // of 5, count 2 and lastBurn 10:00, a call at 10:50 gives count 4 and lastBurn 10:40; the
        // next life comes at 11:00.
        for (; data.count < lifeCount && currentTimeUTC - data.lastBurn >= lifeRecoveryTimeSpan; data.count++)
            data.lastBurn += lifeRecoveryTimeSpan;
        // Stops the countdown when full, so the next burn starts a whole new span.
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
            // Compared after Normalize, so the record is marked dirty only when it changed and not
            // on each pass.
            var before = (data.count, data.lastBurn);
            Normalize(data, Clock.UtcNow);
            if (before != (data.count, data.lastBurn))
                data.SetDirty();
            if (data.count >= lifeCount)
                break;
            yield return new WaitTimeSpan(1);
        }
        recovering = false;
    }
}

public sealed class LifeSystemData : GameData.Module
{
    /// <summary>-1 until the first launch has filled it.</summary>
    public int count = -1;

    public bool lifeLock;
    public DateTime lastBurn;
    public DateTime infiniteLifeEnd;

    /// <summary>
    /// Zero ticks is the default date and means that no countdown runs.
    /// </summary>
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
