using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

public sealed class Port(int ID, string name, Port.Info info, Side side)
{
    [Flags]
    public enum Info
    {
        Input = 1,
        Output = 2,
        DoubleSide = Input | Output,
        MultipleConnection = 4,
    }

    public int ID { get; } = ID;
    public Node node { get; internal set; } = null!;

    public override string ToString() => $"{name} ({info}, {side})";
}

/// <summary>A node of a graph. Through its ports, it sends events to other nodes (push) and asks them for values (pull).</summary>
public abstract class Node : ISerializable
{
    public int ID;

    // Subclasses must create their ports in field initializers, because only those run before this constructor.
    protected Node()
    {
        foreach (var port in CollectPorts())
            port.node = this;
    }

    public NodeSystem system { get; set; } = null!;
    public virtual string IconName => "Dot";

    /// <summary>Returns the node's ports. The collection may contain other collections, such as the ports of the base class.</summary>
    public abstract IEnumerable GetPorts();

    public IEnumerable<Port> CollectPorts() => GetPorts().Collect<Port>();

    public virtual Port? GetPortByID(int portID) => CollectPorts().FirstOrDefault(port => port.ID == portID);

    public virtual string GetTitle() => GetType().Name.NameFormat("", "Node", addSpaces: true);

    public virtual void OnCreate()
    {
    }

    public virtual void OnPortPushed(Port sourcePort, Port targetPort, object[] args)
    {
    }

    public virtual IEnumerable<object>? OnPortPulled(Port sourcePort, Port targetPort) => null;

    public void Push(Port port, params object[] args)
    {
        foreach (var other in Peers(port))
            other.node.OnPortPushed(port, other, args);
    }

    public IEnumerable<object>? Pull(Port port) => PullAll(port).FirstOrDefault();

    public IEnumerable<IEnumerable<object>?> PullAll(Port port) => Peers(port).Select(other => other.node.OnPortPulled(port, other));

    public bool Pull<T>(Port port, [MaybeNullWhen(false)] out T value)
    {
        if (Pull(port)?.FirstOrDefault() is T answer)
        {
            value = answer;
            return true;
        }
        value = default;
        return false;
    }

    public virtual void Serialize(Writer writer) => writer.Write("ID", ID);

    public virtual void Deserialize(Reader reader) => reader.Read("ID", ref ID);

    IEnumerable<Port> Peers(Port port) => system.connections.Where(pair => pair.Contains(port)).Select(pair => pair.GetAnother(port));
}
