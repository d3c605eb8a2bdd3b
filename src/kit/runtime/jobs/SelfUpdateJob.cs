namespace Zentro;

public interface ISelfUpdate
{
    int updateID { get; set; }
    bool readyForUpdate { get; set; }

    void UpdateFrame(Updater updater);

    void MakeUnupdated();
}

public sealed class Updater
{
    /// <summary>A subscriber sets this to have all subscribers updated once more in the same frame.</summary>
    public bool repeate;

    public int frameID;

    internal void UpdateOnce(ISelfUpdate? subscriber)
    {
        if (subscriber is null || subscriber.updateID == frameID)
            return;
        subscriber.UpdateFrame(this);
        subscriber.updateID = frameID;
    }
}

public sealed class SelfUpdateJob : Job<ISelfUpdate>, ISpaceJob, IUpdateJob
{
    readonly Updater updater = new();

    public Space space { get; set; } = null!;

    public override int GetPriority() => -1;

    public override void Do()
    {
        do
        {
            updater.repeate = false;
            base.Do();
        }
        while (updater.repeate);
    }

    protected override void ToWork()
    {
        updater.frameID++;
        foreach (var subscriber in subscribers)
        {
            if (subscriber.readyForUpdate)
                Guarded.Run((updater, subscriber), static call => call.updater.UpdateOnce(call.subscriber));
        }
    }
}
