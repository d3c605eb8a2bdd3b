using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A node of a level script. Nodes pass the field on to each other as an argument.</summary>
public abstract class LevelScriptNode : Node
{
    /// <summary>The context of the PuzzleSpace that runs the script, set when the script is launched.</summary>
    public LiveContext context = null!;

    protected CoroutineCore? Scheduler => context?.GetArgument<Space>()?.coroutine;

    public virtual void OnLauch() { }

    /// <summary>The first field among the arguments, if it is alive.</summary>
    protected static Field? LiveField(object[] args) => args.OfType<Field>().FirstOrDefault() is { isKilled: false } field ? field : null;
}

public interface ILocalizedLevelScriptNode
{
    IEnumerable<string> GetLocalizationKeys(LevelScriptBase level);
}

/// <summary>A node that runs a routine whenever it is triggered.</summary>
public abstract class TriggeredNode : LevelScriptNode
{
    public readonly Port triggerPort = new(0, "Trigger", Port.Info.Input, Side.Top);

    public abstract IEnumerator Logic(object[] args);

    public virtual void OnTrigger(object[] args) => Logic(args).Run(Scheduler);

    public override IEnumerable GetPorts() => new[] { triggerPort };

    public override void OnPortPushed(Port sourcePort, Port targetPort, object[] args)
    {
        if (targetPort == triggerPort)
            OnTrigger(args);
    }
}

/// <summary>A node that triggers the next one when its routine has done its work.</summary>
public abstract class ActionNode : TriggeredNode
{
    public readonly Port outputPort = new(1, "Output", Port.Info.Output, Side.Bottom);

    public override IEnumerable GetPorts() => new[] { triggerPort, outputPort };
}

public abstract class LevelFinalNode : TriggeredNode;

/// <summary>A node that listens to the events of each field that is passed to it.</summary>
public abstract class FieldEventNode : LevelScriptNode
{
    public readonly Port outputPort = new(0, "Output", Port.Info.Output, Side.Bottom);
    public readonly Port eventsPort = new(1, "Events", Port.Info.Input, Side.Top);

    readonly List<Field> registeredField = [];

    public abstract void RegisterEvent(Field field);

    public override IEnumerable GetPorts() => new[] { outputPort, eventsPort };

    public override void OnPortPushed(Port sourcePort, Port targetPort, object[] args)
    {
        if (targetPort != eventsPort || LiveField(args) is not { } field || registeredField.Contains(field))
            return;

        registeredField.RemoveAll(known => !known);
        registeredField.Add(field);
        RegisterEvent(field);
    }
}
