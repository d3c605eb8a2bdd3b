/*
 * Checks where a window opens: at its saved place, moved or shrunk to fit the present displays, or
 * at a first place worked out from the display alone. Rectangles are written as "x y width height"
 * and turned into numbers by Read.
 */
using System.Drawing;

namespace Gemtide.Engine.Tests;

public sealed class WindowPlaceTests
{
    [Theory]
    [InlineData("all of it still shows", "100 40 608 825", "0 0 1920 1040", "100 40 608 825")]
    [InlineData("it lay across two displays", "1700 40 608 825", "0 0 1920 1040; 1920 0 1920 1080", "1700 40 608 825")]
    [InlineData("its display is gone", "2500 40 608 825", "0 0 1920 1040", "1312 40 608 825")]
    [InlineData("its display is the other one now", "-800 40 608 825", "0 0 1920 1040; -1920 0 1920 1040", "-800 40 608 825")]
    [InlineData("the display has shrunk", "1300 180 608 825", "0 0 1366 728", "758 0 608 728")]
    [InlineData("a taskbar has come", "0 240 608 840", "0 0 1920 1040", "0 200 608 840")]
    public void A_window_opens_where_it_was_or_as_near_to_that_as_the_displays_allow(string _, string left, string displays, string back)
    {
        using var host = new TestHost();
        var outer = Read(left);
        new WindowPlace(Inside(outer), outer, IsMaximized: true).Save();
        // The saved place must outlast the deletion of all settings.
        Settings.DeleteAll();

        var place = WindowPlace.Load()!.On([.. displays.Split(';').Select(Read)]);

        Assert.Equal(new WindowPlace(Inside(Read(back)), Read(back), IsMaximized: true), place);

        // The frame takes 4 on the left, right and bottom and 30 on top, and must keep these
        // widths when the window is moved or shrunk.
        static Rectangle Inside(Rectangle outer) => new(outer.X + 4, outer.Y + 30, outer.Width - 8, outer.Height - 34);
    }

    [Theory]
    [InlineData("0 0 1920 1032")]
    [InlineData("0 0 1080 1872")]
    [InlineData("1920 30 1366 708")]
    [InlineData("0 0 1280 648")]
    public void The_first_window_leaves_room_for_its_frame_and_the_taskbar(string display)
    {
        using var host = new TestHost();
        var (area, window) = (Read(display), WindowPlace.First(Read(display)).Content);

        Assert.True(area.Contains(new Rectangle(window.X - 8, window.Y - 24, window.Width + 16, window.Height + 48)));
        Assert.InRange(window.Width, window.Height / 2, window.Height * 3 / 4);
        Assert.Null(WindowPlace.Load());
    }

    static Rectangle Read(string text)
    {
        // Trim drops the space left after a semicolon, which would otherwise yield an empty part
        // that int.Parse rejects.
        var numbers = Array.ConvertAll(text.Trim().Split(' '), int.Parse);
        return new Rectangle(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
}
