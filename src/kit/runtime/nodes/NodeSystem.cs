namespace Zentro;

public abstract class NodeSystem : ISerializable
{
    public readonly List<Node> nodes = [];
    public readonly List<Pair<Port>> connections = [];

    public virtual IEnumerable<Type> GetSupportedNodeTypes() => [typeof(Node)];

    public virtual void Serialize(Writer writer)
    {
        writer.Write("nodes", nodes.ToArray());
        writer.Write("connections", connections.Select(pair => $"{Address(pair.a)}-{Address(pair.b)}").ToArray());
    }

    public virtual void Deserialize(Reader reader)
    {
        nodes.Clear();
        nodes.AddRange(reader.ReadCollection<Node>("nodes").OfType<Node>());
        foreach (var node in nodes)
            node.system = this;

        connections.Clear();
        foreach (var connection in reader.ReadCollection<string>("connections").OfType<string>())
        {
            var ends = connection.Split('-');
            var (a, b) = (FindPort(ends[0]), FindPort(ends.ElementAtOrDefault(1) ?? ""));
            if (a is not null && b is not null)
                connections.Add(new Pair<Port>(a, b));
        }
    }

    static int2 Address(Port port) => new(port.node.ID, port.ID);

    Port? FindPort(string text)
    {
        var address = int2.Parse(text);
        return nodes.Find(node => node.ID == address.X)?.GetPortByID(address.Y);
    }
}
