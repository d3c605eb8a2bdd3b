/*
 * Builds a catalogue of random gems once, then times a full round trip of it through the kit's
 * serializer and through System.Text.Json. Both sides start from the same objects in memory and
 * end with newly read ones, so writing and reading are both counted. Time has a limit of twice the
 * JSON figure, while allocation is only reported. Gem lists its fields by hand for the kit,
 * whereas JSON finds them by reflection.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Zentro;
using Zentro.Extensions;

namespace Gemtide.Bench;

/// <summary>Measures writing and reading a 1 MB catalogue in the text format of src/kit, compared with the same data as JSON.</summary>
public sealed class KitText : Figure
{
    const int Megabyte = 1 << 20;

    public override IEnumerable<Row> Measure()
    {
        Types.Register(typeof(KitText).Assembly);
        var catalogue = new Storage<Prototype>();
        // The fixed seed gives the same gems in each run, which keeps results comparable.
        var random = new ZRandom(1);
        // Gems are added 50 at a time and the text is measured again after each batch, so the
        // catalogue ends at most one batch above the megabyte.
        while (catalogue.ToRaw().Length < Megabyte)
            catalogue.items.AddRange(Enumerable.Range(0, 50).Select(_ => Gem.Any(random)));

        // Gem keeps its data in public fields, which System.Text.Json skips unless IncludeFields
        // is set. Without it, the yardstick would handle nearly empty objects.
        var json = new JsonSerializerOptions { IncludeFields = true, WriteIndented = true, IndentCharacter = '\t', IndentSize = 1 };
        var costs = Compare(
            () => Serializator.FromTextData(new Storage<Prototype>(), catalogue.ToRaw()),
            () => JsonSerializer.Deserialize<List<Prototype>>(JsonSerializer.Serialize(catalogue.items, json), json));

        var (kit, plain) = (costs[0], costs[1]);
        yield return new Row("Kit text, 1 MB written and read", "ms", kit.Milliseconds, "System.Text.Json", plain.Milliseconds, Most: 2);
        yield return new Row("Kit text, allocated", "MB", kit.Bytes / 1e6, "System.Text.Json", plain.Bytes / 1e6, Most: null);
    }

    /// <summary>
    /// The list's element type is abstract, so JSON needs this type name in each item to know that
    /// it must create a Gem.
    /// </summary>
    [JsonDerivedType(typeof(Gem), "Gemtide.Bench.KitText+Gem")]
    public abstract class Prototype : ISerializable
    {
        public abstract void Serialize(Writer writer);

        public abstract void Deserialize(Reader reader);
    }

    public sealed class Gem : Prototype
    {
        public string? ID;
        public string? body;
        public int score;
        public float speed;
        public bool bouncing;
        public Side side;
        public List<int> layers = [];

        public static Gem Any(ZRandom random) => new()
        {
            ID = random.GenerateKey(12),
            body = random.GenerateKey(20),
            score = random.Range(0, 100_000),
            speed = random.Range(0f, 10f),
            bouncing = random.Sign() > 0,
            side = Sides.all.GetRandom(random),
            layers = [random.Range(0, 999), random.Range(0, 999), random.Range(0, 999)],
        };

        public override void Serialize(Writer writer)
        {
            writer.Write("ID", ID);
            writer.Write("body", body);
            writer.Write("score", score);
            writer.Write("speed", speed);
            writer.Write("bouncing", bouncing);
            writer.Write("side", side);
            writer.Write("layers", layers);
        }

        /// <summary>
        /// Each key must match the one in Serialize, and a new field has to be added to both
        /// methods.
        /// </summary>
        public override void Deserialize(Reader reader)
        {
            reader.Read("ID", ref ID);
            reader.Read("body", ref body);
            reader.Read("score", ref score);
            reader.Read("speed", ref speed);
            reader.Read("bouncing", ref bouncing);
            reader.Read("side", ref side);
            layers.Reuse(reader.ReadCollection<int>("layers"));
        }
    }
}
