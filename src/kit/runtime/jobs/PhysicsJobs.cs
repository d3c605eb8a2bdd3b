using System.Collections;

namespace Zentro;

public interface IPhysic2DSimulated
{
    void BeforeSimulatePhysic2D(float deltaTime);

    void AfterSimulatePhysic2D();
}

public interface IPhysic3DSimulated
{
    void BeforeSimulatePhysic3D(float deltaTime);

    void AfterSimulatePhysic3D();
}

/// <summary>
/// Calls its subscribers before and after each physics step that <see cref="Simulate"/> runs. The static members exist once for 2D and once
/// for 3D physics.
/// </summary>
public abstract class PhysicsJob<S> : Job<S>, ISpaceJob where S : class
{
    public enum Stage { BeforeSimulate, AfterSimulate }

    /// <summary>All game worlds (<see cref="Space"/>) share this value, so it is the time scale that was last set in any of them.</summary>
    public static float TimeScale = 1;

    static Action? onSimulate;

    public static float DeltaTime { get; private set; }

    public Space space { get; set; } = null!;

    protected static Stage stage { get; private set; }

    protected static void Simulate(float seconds, Action<float> step)
    {
        (DeltaTime, stage) = (seconds * TimeScale, Stage.BeforeSimulate);
        Guarded.Each(onSimulate);
        step(DeltaTime);
        stage = Stage.AfterSimulate;
        Guarded.Each(onSimulate);
    }

    protected override void OnSubscribe(S subscriber)
    {
        if (subscribers.Count == 1)
            onSimulate += Do;
    }

    protected override void OnUnsubscribe(S subscriber)
    {
        if (subscribers.Count == 0)
            onSimulate -= Do;
    }
}

/// <summary>Runs the steps of the engine's 2D physics if the engine doesn't run them itself.</summary>
public sealed class Physics2DJob : PhysicsJob<IPhysic2DSimulated>
{
    protected override void ToWork()
    {
        foreach (var subscriber in subscribers)
        {
            if (stage == Stage.BeforeSimulate)
                subscriber.BeforeSimulatePhysic2D(DeltaTime);
            else
                subscriber.AfterSimulatePhysic2D();
        }
    }

    [OnLaunch]
    static void Initialize()
    {
        if (OnceAccess.GetAccess("Physics2D") && !Physics2D.AutoSimulation)
            Simulating().Run();
    }

    static IEnumerator Simulating()
    {
        while (!Physics2D.AutoSimulation)
        {
            Simulate(Time.Delta, Physics2D.Simulate);
            yield return null;
        }
    }
}

/// <summary>The engine has no 3D physics, so this job accepts subscribers but never runs.</summary>
public sealed class Physics3DJob : PhysicsJob<IPhysic3DSimulated>
{
    protected override void ToWork() => subscribers.ForEach(static subscriber =>
    {
        if (stage == Stage.BeforeSimulate)
            subscriber.BeforeSimulatePhysic3D(DeltaTime);
        else
            subscriber.AfterSimulatePhysic3D();
    });
}

/// <summary>
/// Lends arrays for the hits of a raycast, so that not every raycast needs a new one. Disposing the buffer gives the array back.
/// </summary>
public abstract class HitBuffer<Hit, Self> : IDisposable where Self : HitBuffer<Hit, Self>, new()
{
    static readonly List<Self> buffers = [];

    Hit[] array = [];

    public int Size => array.Length;

    /// <summary>Returns the smallest free buffer that is large enough, or a new one. Returns null if the size is below 1.</summary>
    public static Self? Get(int size, out Hit[] array)
    {
        array = [];
        if (size < 1)
            return null;

        Self? best = null;
        foreach (var free in buffers)
        {
            if (free.Size >= size && !(best?.Size <= free.Size))
                best = free;
        }

        best ??= new Self { array = new Hit[size] };
        buffers.Remove(best);
        array = best.array;
        return best;
    }

    public void Dispose()
    {
        if (!buffers.Contains((Self)this))
            buffers.Add((Self)this);
    }
}

public sealed class Raycast2DHitBuffer : HitBuffer<RaycastHit2D, Raycast2DHitBuffer>;

public sealed class Raycast3DHitBuffer : HitBuffer<RaycastHit3D, Raycast3DHitBuffer>;
