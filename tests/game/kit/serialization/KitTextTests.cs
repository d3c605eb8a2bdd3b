/*
 * Fixes the text format of the serializer: how values are written, how broken text is parsed, and
 * what is logged when something cannot be read or written. Most tests write a value or parse a
 * literal text, then compare the text, the objects and the lines collected by KitLog. Box,
 * SmallBox, Tagged and Token serve as sample types with different ways of being named in the text.
 */
using System.Globalization;
using Zentro;
using Zentro.Extensions;

namespace Gemtide.Game.Tests.Kit;

public sealed class KitTextTests : IDisposable
{
    readonly KitLog _log = new();

    public void Dispose() => _log.Dispose();

    [Fact]
    public void Every_kind_of_value_has_a_fixed_text_form_and_is_read_back_in_any_culture()
    {
        // With this culture, a number formatted or parsed by the current culture would show a
        // comma or the sign U+2212 and fail the comparisons below.
        var swedish = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (swedish.NumberFormat.NegativeSign, swedish.NumberFormat.NumberDecimalSeparator) = ("\u2212", ",");
        CultureInfo.CurrentCulture = swedish;

        Form(int.MinValue, "-2147483648");
        Form(long.MinValue, "-9223372036854775808");
        // A byte is written in hexadecimal, unlike the other integers.
        Form((byte)10, "A");
        Form(true, "1");
        Form(1f / 3, "0.3333333");
        Form(0.0001f, "0.0001");
        Form(-0.00001f, "-1E-05");
        Form(1234567f, "1234567");
        // Floats keep seven significant digits, so this one comes back as 12345680. Form still
        // passes, since it compares texts and not values.
        Form(12345678f, "1.234568E+07");
        Form(float.NaN, "NaN");
        Form(float.NegativeInfinity, "-Infinity");
        // Only the quote and the backslash are escaped; the line break is written as it is.
        Form("say \"a,b\": {c}\n\\", "say \\\"a,b\\\": {c}\n\\\\");
        Form(Side.Top | Side.Left, "6");
        Form(new DateTime(2020, 1, 1), "637134336000000000");
        // Times are written in ticks of 100 nanoseconds: 20 minutes are 1200 seconds, or
        // 12,000,000,000 ticks.
        Form(TimeSpan.FromMinutes(-20), "-12000000000");
        Form(new ZRandom(5), "5");
        Form(new ZRandom(5, -1234), "5.-1234");
        Form(new ZRandom(0), "1.0");
        // The bounds of a range are put in order, whichever way they are given.
        Form(new IntRange(7, -3), "(-3;7)");
        Form(new FloatRange(-1e-5f, 1e7f), "(-1E-05;1E+07)");
        Form(new FloatRange(1f / 3, float.PositiveInfinity), "(0.3333333;Infinity)");
        Form(new Vector2(-1.5f, 1e-6f), "-1.5x1E-06");
        Form(new Vector3(1, 2, -3), "1x2x-3");
        Form(new Quaternion(0, 0.5f, -0.5f, 1), "0x0.5x-0.5x1");
        Form(new int2(3, -1), "3x-1");
        Form(int2.Null, "null");
        // Channels are multiplied by 255 and rounded but not clamped, so 2 gives 510 and -1 gives
        // -255.
        Form(new Color(2, 0.5f, -1, 1), "510.128.-255.255");
        Form(new ColorRange(new Color(1, 0, 0, 1), new Color(0, 0, 1, 0)), "255.0.0.255.0.0.255.0");
        Assert.Equal("(3, -1)", new int2(3, -1).ToString());
        Assert.Empty(_log.Lines);

        // Writes the value, reads it back as a member and writes it again. Comparing the two texts
        // also works for NaN and for floats that lose digits.
        static void Form<T>(T value, string form) where T : notnull
        {
            var text = Serializator.ToTextData(value);
            Assert.Equal($" \"{form}\"", text);
            Assert.Equal(text, Serializator.ToTextData(new Reader($"{{\"v\":{text}}}").Read<T>("v")!));
        }
    }

    [Fact]
    public void Nested_values_are_laid_out_with_tabs_and_no_spaces()
    {
        var gradient = new Gradient
        {
            AlphaKeys = [new(0, 1), new(1, 0.5f)],
            ColorKeys = [new(0, new Color(1, 1, 1, 1)), new(1, new Color(0, 0, 0, 1))],
        };
        var text = Serializator.ToTextData(gradient);

        Assert.Equal(
            " {\n\t\"mode\":\"0\",\n\t\"alphaTime\":{\n\t\t\"0\",\n\t\t\"1\"\n\t},\n\t\"alphaValue\":{\n\t\t\"1\",\n\t\t\"0.5\"\n\t},\n" +
            "\t\"colorTime\":{\n\t\t\"0\",\n\t\t\"1\"\n\t},\n\t\"colorValue\":{\n\t\t\"255.255.255.255\",\n\t\t\"0.0.0.255\"\n\t}\n}",
            text);
        Assert.Equal(text, Serializator.ToTextData(new Reader($"{{\"g\":{text}}}").Read<Gradient>("g")!));
        Assert.Equal(" {\n\t\"type\":\"Gemtide.Game.Tests.Kit.Token\",\n\t\"worth\":\"2\"\n}", new Token { worth = 2 }.ToRaw());
        // In a list, null is a lone colon, which keeps its place among the items.
        Assert.Equal(" {\n\t\"a\",\n\t:,\n\t{\n\t\t\n\t}\n}", Serializator.ToTextData(new object?[] { "a", null, Array.Empty<int>() }));
        // The entry with the key 1 is left out because its key is not a string, while the null
        // value leaves "a" with nothing after the colon.
        Assert.Equal(" {\n\t\"a\":\n}", Serializator.ToTextData(new Dictionary<object, int?> { [1] = 1, ["a"] = null }));
    }

    /// <summary>
    /// Text outside the first pair of braces is ignored, and a value that is never closed is
    /// dropped whole: in the third case "b" is lost together with its complete "c" and "d". In the
    /// fourth, the missing quote shifts the later ones, so the last string never ends.
    /// </summary>
    [Theory]
    [InlineData("""junk {"a":"1",,"b": " 2 " } {"c":"3"}""", "(a=1)(b= 2 )")]
    [InlineData("""{"a":"1","b":"2""", "(a=1)")]
    [InlineData("""{"a":"1","b":{"c":"2","d":{"e":"3"}""", "(a=1)")]
    [InlineData("""{"a":"1","b":"2,"c":"3"}""", "(a=1)")]
    [InlineData("""{"a":,:,plain,{"b":{}}}""", "(a=)(=)(~=plain)(~=~(b=))")]
    [InlineData("""{"k\"x":"ends in \\","next":"1"}""", """(k"x=ends in \)(next=1)""")]
    [InlineData("no braces", "")]
    public void The_parser_keeps_the_complete_values_of_a_broken_text(string text, string tree)
    {
        Assert.Equal(tree, Children(Reader.Parse(text)));

        // Writes an entry as (key=value children). The "~" stands for null, which tells a missing
        // key or value from an empty one.
        static string Children(Reader.Entry entry) =>
            entry.childs.Select(child => $"({child.key ?? "~"}={child.value ?? "~"}{Children(child)})").Join();
    }

    [Fact]
    public void Only_a_missing_key_keeps_the_old_value()
    {
        var box = new Box { name = "old", weight = 3, place = new(1, 1), side = Side.Top };

        Serializator.FromTextData(box, """{"name":"","weight":"1,5","place":"3x"}""");

        // The empty name becomes null without a message. The comma in "1,5" and the missing half
        // of "3x" reset their fields and log one line each, while side has no key and stays Top.
        Assert.Equal((null, 0f, int2.zero, Side.Top), (box.name, box.weight, box.place, box.side));
        Assert.Equal(2, _log.Lines.Count);
    }

    [Fact]
    public void An_item_that_cannot_be_read_is_logged_and_the_others_are_kept()
    {
        // Box is known by its alias "Crate", so "Box" fails, while SmallBox is found by its full
        // name. The lone colon is a real null item and is kept; the four unreadable items leave no
        // gap in the result.
        var reader = new Reader("""
            {"items":{
                {"type":"Crate","name":"alias"}, {"type":"Gone"}, {"name":"untyped"}, {"type":"System.Object"}, {"type":"Box"}, :,
                {"type":"Gemtide.Game.Tests.Kit.SmallBox","name":"full"}
            }}
            """);

        var items = reader.ReadCollection<Box>("items").Select(box => (box?.GetType(), box?.name));

        Assert.Equal([(typeof(Box), "alias"), (null, null), (typeof(SmallBox), "full")], items.ToList());
        Assert.Equal(
            [
                "Uknown type for deserialization: Gone", "'type' parameter is empty or doesn't exist",
                "Uknown type for deserialization: System.Object", "Uknown type for deserialization: Box",
            ],
            _log.Lines);
    }

    [Fact]
    public void The_setup_callback_gets_the_empty_object_and_may_read_other_texts()
    {
        var text = new Box { name = "outer" }.ToRaw();
        var seen = "unset";

        // The callback runs before any field is read, so fresh.name is null and only "other" is
        // seen. The Clone inside it starts a second read, which must not disturb the outer one.
        var box = Serializator.FromTextData<Box>(text, fresh => seen = fresh.name + new Box { name = "other" }.Clone().name);

        Assert.Equal(("other", "outer"), (seen, box?.name));
    }

    [Fact]
    public void A_clone_is_deep_and_keeps_generic_classes_and_structs()
    {
        var box = new Box { boxes = { new Tagged<int, Tagged<Box, string>> { name = "generic" } } };

        var copy = box.Clone();

        Assert.NotSame(box.boxes[0], copy.boxes[0]);
        // IsType demands the exact class, so the type arguments must survive too, including the
        // nested one and the aliased Box.
        Assert.Equal("generic", Assert.IsType<Tagged<int, Tagged<Box, string>>>(copy.boxes[0]).name);
        Assert.Equal(4, new Token { worth = 4 }.Clone().worth);
        Assert.Equal(5, new Reader("""{"t":{"type":"Token","worth":"5"}}""").Read<Token>("t").worth);
    }

    [Fact]
    public void A_value_that_cannot_be_written_is_logged_and_the_others_are_written()
    {
        // The lazy sequence is not a collection, and Far does not fit in an int. Each costs one
        // log line, and the entry after them is still written.
        var values = new Dictionary<string, object> { ["lazy"] = new[] { 1 }.Select(n => n), ["huge"] = Wide.Far, ["kept"] = 7 };

        var reader = new Reader(Serializator.ToTextData(values));

        Assert.Equal(7, reader.Read<int>("kept"));
        Assert.Equal(2, _log.Lines.Count);
        Assert.Contains("\"lazy\"", _log.Lines[0]);
    }

    enum Wide : long
    {
        Far = long.MaxValue,
    }
}
