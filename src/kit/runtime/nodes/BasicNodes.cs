using System.Collections;

namespace Zentro;

public abstract class BasicNode : Node;

public sealed class IfNode : BasicNode
{
    readonly Port inputPort = new(0, "Input", Port.Info.Input, Side.Top);
    readonly Port conditionPort = new(1, "Condition", Port.Info.Input, Side.Left);
    readonly Port truePort = new(2, "True", Port.Info.Output, Side.Bottom);
    readonly Port falsePort = new(3, "False", Port.Info.Output, Side.Bottom);
    bool? condition;

    public override IEnumerable GetPorts() => new[] { inputPort, conditionPort, truePort, falsePort };

    public override void OnPortPushed(Port sourcePort, Port targetPort, object[] args)
    {
        if (targetPort != inputPort)
            return;
        if (Pull(conditionPort, out bool answer))
            condition = answer;
        if (condition is { } known)
            Push(known ? truePort : falsePort);
    }
}

public abstract class BoleanNode : BasicNode
{
    readonly Port valuesPort = new(0, "Values", Port.Info.Input | Port.Info.MultipleConnection, Side.Left);
    readonly Port resultPort = new(1, "Result", Port.Info.Output, Side.Right);

    public override IEnumerable GetPorts() => new[] { valuesPort, resultPort };

    public override void OnPortPushed(Port sourcePort, Port targetPort, object[] args)
    {
        if (targetPort == valuesPort)
            Push(resultPort, Combine(args.OfType<bool>()));
    }

    public override IEnumerable<object> OnPortPulled(Port sourcePort, Port targetPort) =>
        targetPort == resultPort ? [Combine(PullAll(valuesPort).SelectMany(answer => answer ?? []).OfType<bool>())] : [];

    protected abstract bool Combine(IEnumerable<bool> values);
}

public sealed class AndBoleanNode : BoleanNode
{
    public override string GetTitle() => "And";

    protected override bool Combine(IEnumerable<bool> values) => !values.Contains(false);
}

public sealed class OrBoleanNode : BoleanNode
{
    public override string GetTitle() => "Or";

    protected override bool Combine(IEnumerable<bool> values) => values.Contains(true);
}

public sealed class LogNode : BasicNode
{
    public string? message;

    readonly Port inputPort = new(0, "Input", Port.Info.Input, Side.Top);

    public override IEnumerable GetPorts() => new[] { inputPort };

    public override void OnPortPushed(Port sourcePort, Port targetPort, object[] args) => Log.Info(message ?? "");

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        if (!string.IsNullOrEmpty(message))
            writer.Write("message", message);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("message", ref message);
    }
}
