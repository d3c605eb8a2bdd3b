using System.Drawing;

namespace Gemtide.Engine;

/// <summary>The position, size and state in which the window was left, saved for the next start.</summary>
/// <param name="Content">The area on which the game draws while the window is neither maximised nor in full screen.</param>
/// <param name="Outer">The same area with the frame that the system draws around it.</param>
sealed record WindowPlace(Rectangle Content, Rectangle Outer, bool IsMaximized = false, bool IsFullScreen = false)
{
    const string Key = Settings.Lasting + "window";
    const int Smallest = 160;

    /// <summary>The place at the first start: in the middle of the display, with room for the frame, in the game's proportions.</summary>
    public static WindowPlace First(Rectangle display)
    {
        var height = Math.Min(display.Height * 92 / 100 / 16 * 16, 1920);
        var width = Math.Min(height * 3 / 4, display.Width * 96 / 100);
        var content = new Rectangle(display.X + (display.Width - width) / 2, display.Y + (display.Height - height) / 2, width, height);
        return new WindowPlace(content, content);
    }

    /// <summary>Returns null at the first start, when no place is saved.</summary>
    public static WindowPlace? Load()
    {
        var numbers = Array.ConvertAll(Settings.GetString(Key).Split(' '), text => int.TryParse(text, out var number) ? number : 0);
        return numbers is [var x, var y, >= Smallest and var width, >= Smallest and var height,
            var outerX, var outerY, var outerWidth, var outerHeight, var isMaximized, var isFullScreen]
            ? new WindowPlace(new(x, y, width, height), new(outerX, outerY, outerWidth, outerHeight), isMaximized == 1, isFullScreen == 1)
            : null;
    }

    public void Save() => Settings.SetString(Key, string.Join(' ', (int[])
    [
        Content.X, Content.Y, Content.Width, Content.Height, Outer.X, Outer.Y, Outer.Width, Outer.Height,
        IsMaximized ? 1 : 0, IsFullScreen ? 1 : 0,
    ]));

    /// <summary>
    /// Returns this place if the displays show all of it. If not, returns it moved and shrunk until it fits on one of them.
    /// </summary>
    public WindowPlace On(List<Rectangle> displays)
    {
        if (displays.Sum(Shared) >= Outer.Width * Outer.Height)
            return this;

        var display = displays.MaxBy(Shared);
        var (width, height) = (Math.Min(Outer.Width, display.Width), Math.Min(Outer.Height, display.Height));
        var outer = new Rectangle(
            Math.Clamp(Outer.X, display.X, display.Right - width), Math.Clamp(Outer.Y, display.Y, display.Bottom - height), width, height);
        var content = new Rectangle(
            Content.X + outer.X - Outer.X, Content.Y + outer.Y - Outer.Y,
            Content.Width + width - Outer.Width, Content.Height + height - Outer.Height);
        return this with { Content = content, Outer = outer };
    }

    /// <summary>
    /// The size in which the game first draws. The areas in <paramref name="displays"/> leave out the taskbar, which even a full-screen
    /// window doesn't cover at first.
    /// </summary>
    public Size OpensAt(List<Rectangle> displays) =>
        IsFullScreen ? displays.MaxBy(Shared).Size : IsMaximized ? displays.MaxBy(Shared).Size - (Outer.Size - Content.Size) : Content.Size;

    int Shared(Rectangle display)
    {
        var part = Rectangle.Intersect(display, Outer);
        return part.Width * part.Height;
    }
}
