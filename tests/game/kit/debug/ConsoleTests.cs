/*
 * Tests the console at three depths: a table of lines given to Commands.Execute, the window driven
 * by keys and taps, and a QuickCommand matched directly. The first two build a KitHost inside
 * Isolated.Run and move it on frame by frame with Step, because commands run as routines. Counting
 * is a command for the window test that fails on a bad number and otherwise never ends.
 */
using System.Collections;
using Zentro;
using Zentro.Terminal;

namespace Gemtide.Game.Tests.Kit;

public sealed class ConsoleTests
{
    static readonly (string Line, string Answer)[] Dialogue =
    [
        ("  HELLO ", "Hello buddy! :)"),
        ("help", "set framerate 20 - change target FPS to 20"),
        ("help", "localize test - Show localization for 'test' key"),
        ("localize Store/own", "OWNED"),
        ("please localize Store/own", "This command is not found"),
        ("loadtext Languages/list.zs", "English"),
        ("loadtext Data/Nothing.zs", "The file is empty or doesn't exist"),
        ("loadtext ../Gemtide.Game.Tests.deps.json", "The file is empty or doesn't exist"),
        ("serializator test", "Success!"),
        ("page Nowhere", "Page isn't found!"),
        ("page Field", "Success!"),
        ("set", "set vsync 1 - change"),
        ("set framerate fast", "Error of parsing. Use only integer values."),
        ("set framerate 99999999999", "Error of parsing. Use only integer values."),
        ("set framerate 0", "Use a frame rate from 10 to 240."),
        ("set framerate", "set framerate 30 (example)"),
        ("set framerate 30", "Frame rate is set to 30"),
        ("set vsync 3", "Error of parsing. Use only 0, 1 and 2 values."),
        ("set vsync 2", "VSync is set to 2"),
        ("set resolution 10 600", "Use a size from 64x64 to"),
        ("set resolution 480", "set resolution 480 600 (example)"),
        ("set resolution 480 600", "Resolution is set to 480x600"),
        ("scene destroy", "No object is selected"),
        ("scene select @root", "@Root is already selected"),
        ("scene list", "0. camera"),
        ("scene select @x", "Wrong format!"),
        ("scene select @-1", "Out or range!"),
        ("scene select nobody", "The child is not found"),
        ("scene select @0", "camera is selected"),
        ("scene details", "   HalfHeight: 5"),
        ("scene list", "None..."),
        ("scene select @parent", "@Root is selected"),
        ("scene select world", "world is selected"),
        ("scene destroy", "world is destroyed"),
    ];

    [Fact]
    public void Every_command_answers_and_a_wrong_one_says_what_is_wrong() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        foreach (var (line, answer) in Dialogue)
        {
            var printed = "";
            Commands.Execute(line, text => printed += text).Run();
            host.Step();
            Assert.Contains(answer, printed);
        }

        // An answer alone proves no effect, so the state that the accepted rows set is read back.
        Assert.Equal((30, 2, new Vector2(480, 600)), (Frame.TargetRate, Display.VSyncCount, Screen.Size));
        Assert.Equal(("Field", null), (Page.GetCurrent()!.ID, host.Shown("world")));
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void The_window_runs_a_line_on_return_only_and_survives_commands_that_fail_or_never_end() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        Types.Register(typeof(Counting).Assembly);
        var output = ZConsole.Instance.Transform.Find("output").Get<Label>()!;
        host.Step(2);

        // Neither Escape nor a tap elsewhere runs the typed text. It stays in the input, so the
        // first return below runs "hello" and the second runs "count x".
        host.Type("hello\e");
        host.Tap("input");
        host.Tap("window");
        Assert.DoesNotContain("buddy", output.Text);
        host.Tap("input");
        host.Type("\rcount x\r");
        host.Step();
        Assert.Contains("buddy", output.Text);
        Assert.EndsWith(ZConsole.Error("The input string 'x' was not in a correct format."), output.Text);

        // The numbers have no end, yet 300 frames leave exactly 200 lines, so older output must be
        // dropped.
        host.Type("count 1\r");
        host.Step(300);
        host.Tap("cancel");
        var stopped = output.Text;
        host.Step(9);
        Assert.Equal((stopped, 200), (output.Text, stopped.Split('\n').Length));

        host.Type("clear\rhide");
        host.Tap("enter");
        Assert.Equal((3, null), (output.Text.Split('\n').Length, host.Shown("ZConsole")));
        Assert.Empty(host.Errors);
    });

    /// <summary>
    /// In the first case "1,5" is read as 1.5, and 2 + 1.5 gives 3.5. The others hold a float with
    /// two points, a word, a number above int's 2147483647 and a surplus word.
    /// </summary>
    [Theory]
    [InlineData("add (up) 2 1,5", "3.5")]
    [InlineData("add (up) 2 1.2.3", null)]
    [InlineData("add (up) two 1", null)]
    [InlineData("add (up) 99999999999 1", null)]
    [InlineData("add (up) 2 1 more", null)]
    public void A_quick_command_takes_only_a_whole_line_with_numbers_that_fit(string line, string? answer)
    {
        var command = new QuickCommand(" add   (up)").SetMethod(((Delegate)Add).Method);
        Assert.Equal(answer, command.TryExecute(line, out var routine) && routine!.MoveNext() ? routine.Current : null);

        static string Add(int a, float b) => FormattableString.Invariant($"{a + b}");
    }

    sealed class Counting : ICommand
    {
        public override string GetName() => "Count";

        /// <summary>
        /// An iterator runs no code before its first MoveNext, so a bad number throws while the
        /// routine runs, not when Execute is called.
        /// </summary>
        public override IEnumerator Execute(params string[] args)
        {
            for (var number = int.Parse(args[0]); ; number++)
                yield return $"{number}";
        }
    }
}
