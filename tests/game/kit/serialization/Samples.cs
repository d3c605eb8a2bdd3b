using System.Runtime.CompilerServices;
using Zentro;
using Zentro.Extensions;

namespace Gemtide.Game.Tests.Kit;

/// <summary>A sample for the serialization tests. It has fields of most types, and can contain other boxes.</summary>
[SerializeAs("Crate")]
public class Box : ISerializable
{
    public readonly List<Box?> boxes = [];
    public readonly Dictionary<string, int> counts = [];
    public string? name;
    public float weight;
    public int2 place;
    public Side side;
    public FloatRange? range;
    public Gradient? shade;
    public Box? inner;

    public void Serialize(Writer writer)
    {
        writer.Write("name", name);
        writer.Write("weight", weight);
        writer.Write("place", place);
        writer.Write("side", side);
        writer.Write("range", range);
        writer.Write("shade", shade);
        writer.Write("inner", inner);
        writer.Write("boxes", boxes);
        writer.Write("counts", counts);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("name", ref name);
        reader.Read("weight", ref weight);
        reader.Read("place", ref place);
        reader.Read("side", ref side);
        reader.Read("range", ref range);
        reader.Read("shade", ref shade);
        reader.Read("inner", ref inner);
        boxes.Reuse(reader.ReadCollection<Box>("boxes"));
        counts.Reuse(reader.ReadDictionary<int>("counts"));
    }
}

public sealed class SmallBox : Box;

public sealed class Tagged<A, B> : Box;

[SerializeShort]
public struct Token : ISerializable
{
    public int worth;

    public readonly void Serialize(Writer writer) => writer.Write("worth", worth);

    public void Deserialize(Reader reader) => reader.Read("worth", ref worth);
}

/// <summary>
/// Collects what the kit logs on the test's thread. The <see cref="TestHost"/> keeps these lines out of the logs of other tests.
/// </summary>
sealed class KitLog : ZDebug.ILogger, IDisposable
{
    readonly TestHost _host = new();
    readonly int _thread = Environment.CurrentManagedThreadId;

    public KitLog() => ZDebug.Log.AddLogger(this);

    public List<string> Lines { get; } = [];

    public void OnLogMessage(ZDebug.IMessage message)
    {
        if (Environment.CurrentManagedThreadId == _thread)
            Lines.Add(message.head);
    }

    public void Dispose()
    {
        ZDebug.Log.RemoveLogger(this);
        _host.Dispose();
    }

    [ModuleInitializer]
    internal static void RegisterSamples()
    {
        // The files in content/data refer to classes of the game, so these classes must be registered even for tests that use only the kit.
        Vexo.Registration.RegisterTypes();
        Types.Register(typeof(Box).Assembly);
    }
}
