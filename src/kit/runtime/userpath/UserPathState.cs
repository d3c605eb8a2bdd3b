using System.Collections;

namespace Zentro.UserPaths;

public abstract class UserPathState : Node
{
    protected readonly Port outputPort = new(1, "Output", Port.Info.Output, Side.Bottom);

    public UserPath? path => system as UserPath;

    public virtual void Initialize() { }

    public virtual void OnStart() { }

    public virtual void OnEnd() { }

    public abstract IEnumerator Logic();

    public void Start() => Running().Run();

    IEnumerator Running()
    {
        OnStart();
        yield return Logic();
        OnEnd();
    }
}

public abstract class UserPathSource : UserPathState
{
    public override IEnumerable GetPorts() => new[] { outputPort };
}

public abstract class UserPathValueProvider : UserPathSource
{
    public abstract bool TryGetValue(out object? value);

    public override IEnumerator Logic()
    {
        yield break;
    }

    public override IEnumerable<object> OnPortPulled(Port sourcePort, Port targetPort) =>
        targetPort == outputPort && TryGetValue(out var value) ? [value!] : [];
}

/// <summary>A state that starts when its input is pushed, and pushes its output when it ends. It can run several times at once.</summary>
public abstract class UserPathFilter : UserPathState
{
    protected readonly Port inputPort = new(0, "Input", Port.Info.Input, Side.Top);

    public override IEnumerable GetPorts() => new[] { inputPort, outputPort };

    public override void OnPortPushed(Port sourcePort, Port targetPort, object[] args)
    {
        if (targetPort == inputPort)
            Start();
    }

    public override void OnEnd() => Push(outputPort);
}

/// <summary>A state that is saved while it runs, so that its path goes on from this state after a restart of the app.</summary>
public abstract class SaveStateNode : UserPathFilter
{
    int Stored
    {
        get => App.data.GetModule<UserPathData>().GetState(path!.ID);
        set => App.data.GetModule<UserPathData>().SetState(path!.ID, value);
    }

    public override void Initialize()
    {
        if (Stored == ID)
            Start();
    }

    public override void OnStart() => Stored = ID;

    // The saved state is cleared first, because base.OnEnd may start this state again, and then it must stay saved.
    public override void OnEnd()
    {
        if (Stored == ID)
            Stored = UserPathData.Nowhere;
        base.OnEnd();
    }
}
