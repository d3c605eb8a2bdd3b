/*
 * Checks the JSON code on its two levels: text to property tree and back, and text to objects and
 * back. Reading is lenient about some mistakes and refuses the others with
 * InvalidJsonFormatException, and a value that doesn't fit costs its field, not the whole object.
 * Filled builds the record for the round trip and for the random damage, while Bag, Shape and
 * Sample are the classes that text is read into.
 */
using CsCheck;

namespace Pelagon.Tests;

public class JsonTests
{
    /// <summary>
    /// The outer brace closes with the last character, so each shorter beginning of this text is
    /// incomplete.
    /// </summary>
    const string Whole = """{"a":-1.5e3,"t":"x\"\\\n\u2028/","b":[{},null,"1",[true],2],"c":{"d":{"e":false}}}""";

    /// <summary>
    /// Random text is read into each of these, among them a grid and a dictionary whose keys must
    /// be numbers.
    /// </summary>
    static readonly Type[] Targets = [typeof(object), typeof(Sample), typeof(int[,]), typeof(List<Sample>), typeof(Dictionary<int, Shape>)];

    public enum Mood { Calm, Wild }

    /// <summary>
    /// Missing and trailing commas, bare words and text after the end are tolerated. "01" and "1e+"
    /// are no JSON numbers and come back as strings, while -0.5E10 keeps its spelling. Empty text
    /// counts as an empty object.
    /// </summary>
    [Theory]
    [InlineData(Whole, Whole)]
    [InlineData("""{ "a": hello "b" : [1 2,], } and more""", """{"a":"hello","b":[1,2]}""")]
    [InlineData("""[01,1e+,-0.5E10]""", """["01","1e+",-0.5E10]""")]
    [InlineData("", "{}")]
    public void A_text_is_written_back_with_its_kinds_and_its_order(string text, string written)
    {
        using var host = new TestHost();
        Assert.Equal(written, Json.GetJsonFromPropertyTree(Json.GetPropertyTreeFromJson(text)));
    }

    [Theory]
    [InlineData("{:1}", "no key before it")]
    [InlineData("""{"a":1"}""", "unenquoted value")]
    [InlineData("{a:1}", "neither key, nor value")]
    [InlineData("""["\q"]""", "'q' (113) is not a valid escaped character")]
    [InlineData("""["\u12g4"]""", "'0x12g4' can not be parsed")]
    [InlineData("""{"a":1,"a":{}}""", "twice")]
    public void An_error_message_names_the_mistake(string text, string complaint) =>
        Assert.Contains(complaint, Assert.Throws<InvalidJsonFormatException>(() => Json.GetPropertyTreeFromJson(text)).Message);

    [Fact]
    public void Half_a_text_never_counts_as_whole_and_deep_brackets_do_not_end_the_process()
    {
        // Lengths start at 1 because empty text is accepted. A million open brackets must raise
        // the exception too: a stack overflow can't be caught and would end the test run.
        foreach (var text in Enumerable.Range(1, Whole.Length - 1).Select(length => Whole[..length]).Append(new string('[', 1_000_000)))
            Assert.Throws<InvalidJsonFormatException>(() => Json.GetPropertyTreeFromJson(text));
    }

    [Fact]
    public void Random_and_damaged_text_is_read_or_refused_and_nothing_else()
    {
        using var host = new TestHost();
        var record = Json.SerializeToString(Filled());
        // Chosen to hit weak spots: lone brackets and quotes, half an escape, a number beyond the
        // range of double, and the key that names a class.
        string[] pieces = ["{", "}", "[", "]", ":", ",", "\"", "\\", "\\u", "null", "1e999", "-", " ", "\"0\":", "\"core_InstanceType\":"];
        var piece = Gen.OneOf(Gen.Int[0, pieces.Length - 1].Select(i => pieces[i]), Gen.String[0, 3]);
        // One to three edits, each cutting up to 12 characters at some place and putting a piece
        // there.
        var damaged = Gen.Select(Gen.Int[0, record.Length], Gen.Int[0, 12], piece).Array[1, 3]
            .Select(edits => edits.Aggregate(record, Edit));
        Gen.OneOf(damaged, piece.Array[0, 30].Select(string.Concat)).Sample(text =>
        {
            // Text may be refused, but with this one exception type.
            if (Record.Exception(() => Json.GetPropertyTreeFromJson(text)) is { } refusal)
            {
                Assert.IsType<InvalidJsonFormatException>(refusal);
                return;
            }
            var written = Json.GetJsonFromPropertyTree(Json.GetPropertyTreeFromJson(text));
            // Compared with the first written form, not with the text, since lenient reading may
            // already have tidied that up.
            Assert.Equal(written, Json.GetJsonFromPropertyTree(Json.GetPropertyTreeFromJson(written)));
            // The results don't matter; reading into these types must simply not throw.
            Array.ForEach(Targets, type => Json.DeserializeFromString(type, text));
        }, iter: 20_000, threads: 1);
    }

    [Fact]
    public void A_record_is_read_back_as_it_was_written()
    {
        using var host = new TestHost();
        var text = Json.SerializeToString(Filled());

        // Texts are compared because Sample defines no equality of its own.
        Assert.Equal(text, Json.SerializeToString(Json.DeserializeFromString<Sample>(text)));
        Assert.Contains("""{"n":7,"mood":"Wild","moods":{"Wild":[0.5]},"grid":[[1,2],[3,4]],""", text);
        // The field is declared as ConfigNode, so the actual class has to be written along with
        // the values.
        Assert.Contains("""{"core_InstanceType":"Pelagon.Assets.AssetsConfigNode","timeout":5,""", text);
        Assert.DoesNotContain("skipped", text);
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void A_bad_value_or_a_foreign_class_costs_only_its_field()
    {
        using var host = new TestHost();
        var sample = Json.DeserializeFromString<Sample>("""
            {"number":"many","text":null,"unknown":1,"maybe":3,"tint":"#f00",
             "node":{"core_InstanceType":"System.Diagnostics.Process"},"shape":{"core_InstanceType":"Pelagon.Semaphore","sides":4}}
            """)!;

        // "many" is no number, so the initial 1 stays, whereas null does replace the text. The
        // short colour #f00 is read as red, and a class that is no ConfigNode leaves the node
        // null.
        Assert.Equal((1, null, 3, new Color(1, 0, 0), null), (sample.number, sample.text, sample.maybe, sample.tint, sample.node));
        // The foreign class name is ignored but the sides are read, and the name set by Sample's
        // initializer survives.
        Assert.Equal((4, "kept"), (sample.shape.sides, sample.shape.name));
        Assert.Contains(host.Errors, error => error == "Can't parse and match type for field: number with value 'many'");
    }

    [Fact]
    public void A_text_may_choose_a_class_only_for_a_field_that_is_marked_for_it()
    {
        using var host = new TestHost();
        const string named = """{"core_InstanceType":"Pelagon.Assets.AssetsServerConfig"}""";
        // The same text stands in a marked list and in an unmarked field; only the mark turns it
        // into the class it names, otherwise it becomes a dictionary.
        var bag = Json.DeserializeFromString<Bag>($$"""{"marked":[{{named}},{{named}}],"plain":{{named}}}""")!;

        Assert.Equal(2, bag.marked.OfType<Assets.AssetsServerConfig>().Count());
        Assert.IsType<Dictionary<string, object?>>(bag.plain);
        Assert.IsType<Dictionary<string, object?>>(Json.DeserializeFromString<object>(named));
    }

    /// <summary>
    /// The quoted text holds a comma, a brace and an escaped quote, and ends in an escaped
    /// backslash, so the quote after it does close the text.
    /// </summary>
    [Fact]
    public void Pretty_printing_leaves_quoted_text_alone() => Assert.Equal(
        "{\n\t\"a\": \"x,\\\"{y\\\\\",\n\t\"b\": [\n\t\t1,\n\t\t2\n\t]\n}", JsonUtility.PrettyPrintJson("""{"a":"x,\"{y\\","b":[1,2]}"""));

    /// <summary>
    /// Take and Skip accept places beyond the end, which occur when an earlier edit has shortened
    /// the text.
    /// </summary>
    static string Edit(string text, (int At, int Removed, string Added) edit) =>
        string.Concat([.. text.Take(edit.At), .. edit.Added, .. text.Skip(edit.At + edit.Removed)]);

    /// <summary>
    /// Fields that aren't set here keep Sample's initial values and are written too, except the one
    /// marked to be left out.
    /// </summary>
    static Sample Filled() => new()
    {
        number = 7,
        mood = Mood.Wild,
        moods = { [Mood.Wild] = [0.5f] },
        grid = new[,] { { 1, 2 }, { 3, 4 } },
        letters = ['"'],
        when = new DateTime(2026, 1, 2, 3, 4, 5),
        wait = TimeSpan.FromMinutes(90),
        area = new Rect(1, 2, 3.5f, 4),
        node = new Assets.AssetsConfigNode { timeout = 5 },
    };

    public sealed class Bag
    {
        /// <summary>
        /// The mark applies to the elements, each of which may name its own class.
        /// </summary>
        [EncodeInstanceTypeToJson] public List<object> marked = [];
        public object? plain;
    }

    public sealed class Shape
    {
        public int sides;
        public string name = "";
    }

    /// <summary>
    /// The initial values of number, text and shape differ from the defaults of their types, so a
    /// test can tell a field that was left alone from one that was cleared.
    /// </summary>
    public sealed class Sample
    {
        [SerializeToJsonAs("n")] public int number = 1;
        [SerializeToJsonAsString] public Mood mood;
        public Dictionary<Mood, List<float>> moods = [];
        public int[,]? grid;
        public HashSet<char> letters = [];
        public string? text = "text";
        public long? maybe;
        public DateTime when;
        public TimeSpan wait;
        public Color tint = Color.White;
        public Rect area;
        public ConfigNode? node;
        public Shape shape = new() { name = "kept" };
        [DontSerializeToJson] public int skipped;
    }
}
