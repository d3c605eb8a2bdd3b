/*
 * Lets a developer change display settings from the console. Answer picks a setter by the first
 * word and reads the second as a number or as "default". Each setter checks its range before it
 * touches the display, so a refused value changes nothing and the answer names the accepted
 * values.
 */
using System.Globalization;

namespace Zentro.Terminal;

/// <summary>Changes the resolution, frame rate and vsync, within limits that keep the console usable.</summary>
public sealed class SetCommands : InstantCommand
{
    const int SmallestSide = 64;
    const int LowestRate = 10;
    /// <summary>
    /// The help text repeats this number, so change both together.
    /// </summary>
    const int DefaultRate = 60;
    const int HighestRate = 240;

    /// <summary>
    /// Taken when the command object is created, so "default" means the screen size at that moment.
    /// </summary>
    readonly (int Width, int Height) defaultResolution = (Screen.Width, Screen.Height);

    static string NoInteger => ZConsole.Error("Error of parsing. Use only integer values.");

    public override string GetName() => "set";

    public override string Help() => HelpFor(
        ("resolution 480 600", "change screen resolution to 480x600"),
        ("resolution default", "change screen resolution to default"),
        ("framerate 20", "change target FPS to 20"),
        ("framerate default", "change target FPS to default (60)"),
        ("vsync 1", "change VSycn settings to 1 (variants: 0, 1 or 2)"));

    /// <summary>
    /// "default" must be matched before the general word cases, which would reject it as a
    /// non-integer. The cases ending in ".." catch a wrong number of words and answer with an
    /// example.
    /// </summary>
    protected override string Answer(string[] args) => args switch
    {
        ["resolution", "default"] => SetResolution(defaultResolution.Width, defaultResolution.Height),
        ["resolution", var x, var y] => (Parse(x), Parse(y)) is ({ } width, { } height) ? SetResolution(width, height) : NoInteger,
        ["resolution", ..] => ZConsole.Error("set resolution 480 600 (example)"),
        ["framerate", "default"] => SetFrameRate(DefaultRate),
        ["framerate", var word] => Parse(word) is { } rate ? SetFrameRate(rate) : NoInteger,
        ["framerate", ..] => ZConsole.Error("set framerate 30 (example)"),
        ["vsync", var word] => SetVSync(Parse(word)),
        ["vsync", ..] => ZConsole.Error("set vsync 1 (example)"),
        _ => Usage(),
    };

    /// <summary>
    /// Null stands for a word that isn't an integer or doesn't fit into one, such as 99999999999.
    /// </summary>
    static int? Parse(string word) => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : null;

    static string SetResolution(int width, int height)
    {
        // The smaller side alone is enough for the lower limit: 480x32 fails because 32 is below
        // 64. The upper limit is checked per side.
        if (Math.Min(width, height) < SmallestSide || width > Display.Size.X || height > Display.Size.Y)
            return ZConsole.Error($"Use a size from {SmallestSide}x{SmallestSide} to {Display.Size.X}x{Display.Size.Y}.");

        Display.ResizeWindow(width, height);
        return ZConsole.Success($"Resolution is set to {width}x{height}");
    }

    static string SetFrameRate(int rate)
    {
        if (rate is < LowestRate or > HighestRate)
            return ZConsole.Error($"Use a frame rate from {LowestRate} to {HighestRate}.");

        Frame.TargetRate = rate;
        return ZConsole.Success($"Frame rate is set to {rate}");
    }

    static string SetVSync(int? count)
    {
        // A null count fails this pattern too, so count has a value below.
        if (count is not (>= 0 and <= 2))
            return ZConsole.Error("Error of parsing. Use only 0, 1 and 2 values.");

        Display.VSyncCount = count.Value;
        return ZConsole.Success($"VSync is set to {count}");
    }
}
