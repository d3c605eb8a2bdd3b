/*
 * Checks taps, keys, scrolling, layout and text on scenes that are built with Stage. Input goes
 * through the host or straight to Input, and clicks are counted by callbacks on the buttons.
 * Layout results are compared with sums that follow from the sizes given, and the text tests read
 * the parsed items and broken lines without drawing. The theories pick their setup by words in the
 * case's name, so a renamed case can silently lose its setup.
 */
namespace Gemtide.Engine.Tests;

public sealed class InterfaceTests
{
    /// <summary>
    /// Half of 1080 by 1920, where a box with no offset lies on the canvas.
    /// </summary>
    static readonly Vector2 Middle = new(540, 960);

    [Theory]
    [InlineData("nothing", 1)]
    [InlineData("a transparent cover", 0)]
    [InlineData("a cover that lets taps through", 1)]
    [InlineData("a cover outside its mask", 1)]
    [InlineData("a group that is switched off", 0)]
    [InlineData("a cover on a canvas behind", 1)]
    public void A_tap_or_a_key_reaches_the_topmost_thing_that_takes_it(string obstacle, int clicks)
    {
        using var host = new TestHost();
        var canvas = Stage.Canvas();
        var button = Stage.Box(canvas, default, new Vector2(200)).With<UiButton>();
        button.Rect.With<Hotkey>().Key = Key.Return;
        // The button has no picture of its own: the tap hits this child and must find its way up
        // to the button.
        Stage.Box(button.Transform, default, new Vector2(200)).With<Image>();
        var clicked = 0;
        button.Clicked.Add(() => clicked++);

        // Ten units wide and 400 off the middle, so it covers nothing itself. Its child of 5000
        // reaches over the button, unless the mask below cuts it back to these ten units.
        var holder = Stage.Box(canvas, new Vector2(400, 0), new Vector2(10));
        // An alpha of 0 makes the cover invisible, but it still takes taps.
        if (obstacle.Contains("cover"))
            Stage.Box(holder, default, new Vector2(5000)).With<Image>().Alpha = 0;
        if (obstacle.Contains("through"))
            holder.With<CanvasGroup>().BlocksTaps = false;
        if (obstacle.Contains("mask"))
            holder.With<RectMask>();
        if (obstacle.Contains("behind"))
            holder.With<Canvas>().Order = -1;
        if (obstacle.Contains("switched off"))
            canvas.With<CanvasGroup>().Interactable = false;

        // This tap ends in the same frame in which it begins.
        Input.Press(Middle);
        Input.Release();
        host.Pass(0.5f);

        Assert.Equal(clicks, clicked);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);

        host.Strike(Key.Return);
        host.Strike(Key.Escape);
        // Return adds as many clicks as the tap did, so the same obstacles hold for keys: 1 + 1 =
        // 2, or 0 + 0. Escape belongs to no button here and must add nothing.
        Assert.Equal(2 * clicks, clicked);
    }

    [Fact]
    public void A_key_first_ends_an_edit_and_then_clicks_one_button_at_a_time_from_the_top()
    {
        using var host = new TestHost();
        var canvas = Stage.Canvas();
        var clicks = "";
        foreach (var name in new[] { "lower", "upper" })
        {
            var button = Stage.Box(canvas, new Vector2(0, clicks.Length), new Vector2(200), name: name).With<Image>().Rect.With<UiButton>();
            button.Rect.With<Hotkey>().Key = Key.Escape;
            button.Clicked.Add(() => clicks += name);
            // Hides the button after its click, so that the next key can reach the one beneath.
            button.Clicked.Add(() => button.Object.SetActive(false));
        }
        var fields = new[] { 300, 500 }.Select(y => Stage.Box(canvas, new Vector2(0, y), new Vector2(100)).With<TextField>()).ToArray();
        foreach (var field in fields)
            field.Focus();
        // Focus moves: giving it to the second field has taken it from the first.
        Assert.Equal([false, true], fields.Select(field => field.IsFocused));

        host.Strike(Key.Escape);
        // The key is used up by ending the edit, so no button may hear of it.
        Assert.Equal((false, ""), (fields[1].IsFocused, clicks));
        host.Strike(Key.Escape);
        Assert.Equal("upper", clicks);
        host.Pass(0.4f);
        host.Strike(Key.Escape);
        Assert.Equal("upperlower", clicks);
    }

    [Theory]
    [InlineData("nothing", 1)]
    [InlineData("the focus is lost", 0)]
    [InlineData("the window is resized", 0)]
    [InlineData("it is hidden", 0)]
    [InlineData("it is destroyed", 0)]
    [InlineData("it is made not interactable", 0)]
    [InlineData("the finger leaves", 0)]
    public void A_press_clicks_only_if_nothing_has_disturbed_it_before_its_end(string meanwhile, int clicks)
    {
        using var host = new TestHost();
        var button = Stage.Box(Stage.Canvas(), default, new Vector2(200)).With<Image>().Rect.With<UiButton>();
        var clicked = 0;
        button.Clicked.Add(() => clicked++);
        host.Press(Middle);
        host.Pass(0.2f);

        if (meanwhile.Contains("focus"))
            host.Focus(false);
        if (meanwhile.Contains("resized"))
            host.Resize(1080, 1900);
        if (meanwhile.Contains("hidden"))
            button.Object.SetActive(false);
        if (meanwhile.Contains("destroyed"))
            button.Object.Destroy();
        if (meanwhile.Contains("interactable"))
            button.Interactable = false;
        // The finger goes to the corner, outside the button, and is released there.
        if (meanwhile.Contains("leaves"))
            host.Move(Vector2.Zero);
        host.Release();
        host.Pass(0.2f);

        Assert.Equal(clicks, clicked);
        // A destroyed button counts as false, which keeps the test from reading its transform.
        // Otherwise the scale must be back to one, even if the press was broken off.
        Assert.True(!button || button.Transform.LocalScale == Vector3.One);
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void The_second_click_of_a_double_click_does_not_reach_what_the_first_one_has_uncovered()
    {
        using var host = new TestHost();
        var canvas = Stage.Canvas();
        // Both lie in the same place. The cover is made later and so is on top.
        var (below, cover) = (Button(canvas), Button(canvas));
        var clicks = 0;
        below.Clicked.Add(() => clicks++);
        cover.Clicked.Add(() => cover.Object.SetActive(false));

        for (var click = 0; click < 2; click++)
        {
            host.Press(Middle);
            Assert.True(Pointer.IsOverUi());
            host.Release();
            // The first click hides the cover. The second then meets the button below, which must
            // ignore it although the pointer is over it.
            Assert.Equal(0, clicks);
        }

        host.Pass(0.35f);
        host.Tap(Middle);
        // Two quick taps on a button that has been in the open for a while both count. Only the
        // click right after an uncovering is held back.
        host.Tap(Middle);
        Assert.Equal(2, clicks);

        static UiButton Button(UiRect parent) => Stage.Box(parent, default, new Vector2(200)).With<Image>().Rect.With<UiButton>();
    }

    [Fact]
    public void A_list_scrolls_to_its_ends_by_drag_and_wheel_and_clicks_nothing()
    {
        using var host = new TestHost();
        var list = Stage.Box(Stage.Canvas(), default, new Vector2(400, 600)).With<ScrollView>();
        var content = Stage.Box(list.Transform, default, new Vector2(400, 0), anchor: new Vector2(0.5f, 1));
        content.Pivot = new Vector2(0.5f, 1);
        content.With<ColumnLayout>();
        content.With<SizeFitter>().Height = true;
        // Ten rows of 100 make a content of 1000 in a view of 600, so the list can scroll by 400.
        // Each row is a button that would fail the test if the drag clicked it.
        for (var i = 0; i < 10; i++)
            Stage.Box(content, default, new Vector2(400, 100)).With<Image>().Rect.With<UiButton>()
                .Clicked.Add(() => Assert.Fail("clicked"));
        host.Step();

        // The drag covers 280 units. The rest of the way to 400 comes from the motion after the
        // release, which has to stop at the end.
        host.Drag(Middle + new Vector2(0, 10), Middle + new Vector2(0, 290));
        host.Pass(2);

        Assert.Equal(400, content.AnchoredPosition.Y, 0.1f);

        list.Object.Name = "list";
        // Each turn starts where the last one stopped, so the order matters. One notch moves 170:
        // 400 - 170 = 230, then 30 notches stop at 0, half a notch back gives 85, and -30 stops at
        // 400.
        foreach (var (notches, y) in new[] { (1f, 230), (30, 0), (-0.5f, 85), (-30, 400) })
        {
            host.Wheel("list", notches);
            Assert.Equal(y, content.AnchoredPosition.Y, 0.1f);
        }

        list.Rect.Size = new Vector2(400, 800);
        host.Step();
        // The taller view leaves 1000 - 800 = 200 to scroll, so the old position of 400 must be
        // pulled back.
        Assert.Equal(200, content.AnchoredPosition.Y, 0.1f);
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void A_row_gives_the_free_width_to_its_flexible_child_and_follows_changes()
    {
        using var host = new TestHost();
        var row = Stage.Box(Stage.Canvas(), default, new Vector2(500, 100)).With<RowLayout>();
        (row.Spacing, row.Padding) = (10, new Edges(20, 0, 20, 0));
        var icon = Stage.Box(row.Transform, default, new Vector2(80));
        var rest = Stage.Box(row.Transform, default, default);
        rest.With<LayoutElement>().FlexibleWidth = 1;

        host.Step();
        // The row's 500 less 40 of padding, 80 for the icon and 10 of spacing leaves 370. The
        // icon's middle lies at -250 + 20 + 40 = -190 from that of the row.
        Assert.Equal((-190, new Vector2(370, 100)), (icon.LocalPosition.X, rest.Size));

        icon.Object.SetActive(false);
        host.Step();
        // A hidden child takes neither width nor spacing, which leaves 500 - 40 = 460, centred.
        Assert.Equal((0, 460), (rest.LocalPosition.X, rest.Size.X));
    }

    /// <summary>
    /// Unknown tags, bad values and stray closing tags vanish as well. A "&lt;" that no "&gt;"
    /// follows is plain text, and a break tag becomes a newline.
    /// </summary>
    [Theory]
    [InlineData("<b>a</b><size=70%>b<color=#ff0>c", "abc")]
    [InlineData("<size=big>a<color=red></i><blink>b<sprite=0>", "ab")]
    [InlineData("1 < 2 <3 <b", "1 < 2 <3 <b")]
    [InlineData("a<br>b<a href=\"x y\">c</a>", "a\nbc")]
    public void Tags_are_never_shown(string text, string shown)
    {
        using var host = new TestHost();
        var label = new SceneObject("label").Add<Label>();
        label.Text = text;
        var items = new List<TextItem>();

        RichText.Parse(label, items);

        Assert.Equal(shown, string.Concat(items.Select(item => (char)item.CodePoint)));
    }

    /// <summary>
    /// The width is a share of what the text needs on one line. At 0.8 it shrinks to fit. At 0.6
    /// and a height of 80 it keeps 0.7, more than a single line would allow, so it has wrapped.
    /// With a height of 200 it wraps at full size.
    /// </summary>
    [Theory]
    [InlineData(1.1f, 50, 1)]
    [InlineData(0.8f, 50, 0.8f)]
    [InlineData(0.6f, 80, 0.7f)]
    [InlineData(0.6f, 200, 1)]
    public void A_text_shrinks_before_it_wraps_unless_it_has_room_for_lines(float widthShare, float height, float fit)
    {
        using var host = new TestHost();
        var label = new SceneObject("label").Add<Label>();
        label.Text = "The tide is out";
        label.Rect.Size = new Vector2(label.PreferredWidth * widthShare, height);

        Assert.Equal(fit, label.Fit, 0.01f);
    }

    /// <summary>
    /// A word too long for a line starts on a new one and breaks after a slash. In the last case
    /// the part after the slash is too long by itself, so it's cut at the limit instead of leaving
    /// "a/" alone.
    /// </summary>
    [Theory]
    [InlineData("one two three", "one two", "one two|three")]
    [InlineData("one two \nthree", "one two", "one two|three")]
    [InlineData("path /data/images/pier", "/data/imag", "path|/data/|images/|pier")]
    [InlineData("a/xxxxxxxxxx", "a/xxxxxxx", "a/xxxxxxx|xxx")]
    public void A_long_word_breaks_at_a_joint_and_no_line_is_left_empty(string text, string widest, string lines)
    {
        using var host = new TestHost();
        var label = new SceneObject("label").Add<Label>();
        label.Text = widest;
        // Measured while the label still holds the widest text, hence before the text under test
        // is set. The division turns the width into units of the text size, and the small addition
        // absorbs rounding.
        var (limit, layout) = (label.PreferredWidth / label.Size + 0.01f, new TextLayout());
        label.Text = text;

        layout.Read(label);
        layout.Break(limit, breaksWords: true);

        Assert.Equal(lines, string.Join('|', layout.Lines.Select(line =>
            string.Concat(layout.Items[line.Start..line.End].Select(item => (char)item.CodePoint)))));
    }

    [Fact]
    public void A_centred_text_has_no_single_word_in_its_last_line()
    {
        using var host = new TestHost();
        var label = new SceneObject("label").Add<Label>();
        label.Text = "Four in a line make a rocket.";
        var layout = new TextLayout();
        layout.Read(label);
        // Without a limit the text stays on one line, which gives its full width. At 0.8 of that
        // it needs two lines, the second with only a short rest.
        layout.Break(float.MaxValue, breaksWords: false);
        var limit = layout.Width * 0.8f;
        layout.Break(limit, breaksWords: false);

        layout.Balance(limit);

        Assert.Equal(2, layout.Lines.Count);
        // In shares of the full width the bounds are 0.4 and 0.6, so the two lines have to be
        // nearly equal.
        Assert.All(layout.Lines, line => Assert.InRange(line.Width, limit / 2, limit * 0.75f));
    }

    [Fact]
    public void A_frame_in_which_nothing_changes_allocates_nothing()
    {
        using var host = new TestHost { Paints = true };
        var column = Stage.Box(Stage.Canvas(), default, new Vector2(500)).With<ColumnLayout>();
        Stage.Box(column.Transform, default, default).With<Label>().Text = "1,250,000 <color=#fd4>coins";
        Stage.Box(column.Transform, default, new Vector2(100)).With<Image>().Sprite = Resources.Load<Sprite>("ui-panel");
        // Out of order on purpose, so that sorting is part of the measured frames.
        foreach (var order in new[] { 3, 1, 2 })
        {
            var chip = new SceneObject("chip").Add<SpriteRenderer>();
            (chip.Sprite, chip.Order) = (Resources.Load<Sprite>("chip-red"), order);
        }
        Jobs.After(100, () => { });
        // The first frames may allocate while things are set up. Only the hundred after them must
        // not.
        host.Step(5);

        Assert.Equal(0, TestHost.Garbage(() => host.Step(100)));
    }
}
