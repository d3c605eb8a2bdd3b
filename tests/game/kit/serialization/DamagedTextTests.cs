/*
 * Feeds random, damaged and very deep texts to the serializer and checks what survives. Boxes
 * generates sample objects and Noise generates short strings rich in the characters of the text
 * format, which the tests splice into otherwise good text. The shared KitLog shows how many
 * problems were reported, and it is released after the test.
 */
using CsCheck;
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class DamagedTextTests : IDisposable
{
    static readonly Gen<string> Noise = Gen.String[Gen.Char["{}\":,\\ \n\tax1.<>"], 0, 40];

    /// <summary>
    /// The number of children is at most 2 at depth 0, 1 at depth 1 and 0 from depth 2, which ends
    /// the recursion. The added "n" and "k" keep the name and the key from being empty.
    /// </summary>
    static readonly Gen<Box> Boxes = Gen.Recursive<Box>((depth, nested) =>
        Gen.Select(Noise, Gen.Float, Gen.Int, Gen.Float, nested.Array[0, Math.Max(0, 2 - depth)], (name, weight, number, bound, children) =>
        {
            var box = new Box { name = "n" + name, weight = weight, place = new(number, 1), side = (Side)number, range = bound };
            box.counts[name.Replace("\\", "") + "k"] = number;
            box.shade = new Gradient(new ColorKey(weight, Color.White));
            box.boxes.AddRange(children);
            return box;
        }));

    readonly KitLog _log = new();

    public void Dispose() => _log.Dispose();

    [Fact]
    public void Writing_reading_and_writing_gives_the_same_text()
    {
        // The samples stay on one thread because KitLog ignores messages from other threads, so an
        // error there would go unseen.
        Boxes.Sample(box => Assert.Equal(box.ToRaw(), box.Clone().ToRaw()), iter: 1000, threads: 1);
        Assert.Empty(_log.Lines);
    }

    [Fact]
    public void Reading_damaged_text_never_fails_and_keeps_what_stands_before_the_damage() =>
        Gen.Select(Boxes, Noise, Gen.Int[0, 5000], Gen.Int[0, 5000], Gen.Int[0, 3]).Sample((box, noise, a, b, kind) =>
        {
            var whole = box.ToRaw();
            var (from, to) = (Math.Min(a % whole.Length, b % whole.Length), Math.Max(a % whole.Length, b % whole.Length));
            // With the text "abcdef", from 2 and to 4, the first three kinds give "abcd",
            // "abcdcdef" with a stretch repeated, and "ab" + noise + "ef".
            var damaged = kind switch
            {
                0 => whole[..to],
                1 => whole[..to] + whole[from..],
                2 => whole[..from] + noise + whole[to..],
                _ => noise,
            };

            var read = Serializator.FromTextData<Box>($$"""{"type":"Crate","name":"sound","inner":{{damaged}}}""");

            Assert.Equal("sound", read?.name);
        }, iter: 3000, threads: 1);

    [Fact]
    public void Only_the_value_of_the_wrong_kind_is_lost()
    {
        string[] fields = ["weight", "place", "side", "range", "inner"];
        var keys = Gen.Int[0, fields.Length - 1].Select(index => fields[index]);
        // The leading "?" makes the text unreadable as a number, position, side or range, and
        // makes the type name an unknown one. The name field is left out of the keys because any
        // text is valid there.
        var wrong = Gen.OneOf(Noise.Select(noise => Serializator.ToTextData("?" + noise)), Noise.Select(name => Typed("?" + name)));

        Gen.Select(keys, wrong).Sample((key, value) =>
        {
            // The log is shared by the samples, so it must be emptied for the count of one line to
            // hold.
            _log.Lines.Clear();
            var read = Serializator.FromTextData<Box>($$$"""{"type":"Crate","{{{key}}}":{{{value}}},"counts":{"after":"2"}}""");

            Assert.Equal(2, read?.counts["after"]);
            Assert.Single(_log.Lines);
        }, iter: 1000, threads: 1);
    }

    [Theory]
    [InlineData(1_000)]
    [InlineData(200_000)]
    public void Deep_nesting_neither_hangs_nor_overflows_the_stack(int depth)
    {
        // The innermost "inner" has no value, and its closing part still follows. A reader that
        // used a stack frame per level could overflow at 200,000 levels, which ends the whole
        // process and not just this test.
        var records = Repeated("""{"type":"Crate","inner":""") + Repeated(""","name":"deep"}""");
        var generics = Repeated("Gemtide.Game.Tests.Kit.Tagged<System.Int32,") + "System.Int32" + Repeated(">");

        Assert.Equal("deep", Serializator.FromTextData<Box>(records)?.inner?.name);
        Assert.Null(Serializator.FromTextData<Box>(Repeated("{") + Repeated("}")));
        Assert.Null(Serializator.FromTextData<Box>(Typed(generics)));

        string Repeated(string piece) => Enumerable.Repeat(piece, depth).Join();
    }

    static string Typed(string name) => $"{{\"type\":{Serializator.ToTextData(name)}}}";
}
