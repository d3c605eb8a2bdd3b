/*
 * Tests templates written as XML, from reading them to copying, overriding, laying out and packing
 * them. Written.Template turns the first text into a template called "main", and further texts are
 * entries that it can refer to by name. Instantiate then makes a live copy, whose parts, fields
 * and calls the tests compare with the template. Every test also fails if the host has logged an
 * error.
 */
namespace Gemtide.Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    readonly TestHost _host = new();

    public void Dispose()
    {
        var errors = _host.Errors;
        _host.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void A_template_itself_never_runs_and_its_copy_refers_to_its_own_parts()
    {
        // References are paths from the object itself, ".." being its parent, or names of the
        // other entries. The signal gets two listeners: Count on the inner object receives the
        // number of the call, while Note on the object itself receives the fixed text "hello".
        var template = Written.Template("""
            <object>
              <Showcase _label="inner/text" other="inner" template="other" numbers="1, 2" curve="0: 0; 2: 4" settings="settings"
                        counted="inner:Count; .:Note hello">
                <Rows><item /><ChestRow amount="2" chest="inner" /></Rows>
                <Labels><item key="a" value="text" /></Labels>
              </Showcase>
              <object name="inner" active="false"><Showcase other=".." /><object name="text"><Label text="Hi" /></object></object>
            </object>
            """, ("other", "<object />"), ("settings", "<ShowcaseSettings icon='icon-coin' template='main' />")).Get<Showcase>()!;
        _host.Step();
        Assert.Empty(template.Calls);
        Assert.Empty(Scene.Roots);
        // The settings refer back to "main", so this circle must lead to the same template and not
        // to a second one.
        Assert.Same(template, template.Settings!.Template);
        // The copy must still begin at 0.
        template.RunTime = 5;

        var copy = template.Instantiate(new SceneObject("parent").Transform);
        copy.Counted.Invoke(3);
        (copy.Numbers[0], copy.Rows[0].Amount) = (9, 9);

        var inner = copy.Transform.Child(0);
        Assert.Equal(("main(Clone)", 0, "Hi", 2f, false),
            (copy.Name, copy.RunTime, copy.Label!.Text, copy.Curve!.Evaluate(1), inner.Object.ActiveSelf));
        Assert.Equal(["created below parent", "hello"], copy.Calls);
        Assert.Equal(["3"], copy.Other!.Calls);
        // References between parts of the template point to the matching parts of the copy. The
        // other template and the settings lie outside it, so the copy shares them.
        Assert.Same(copy, copy.Other.Other);
        Assert.Same(inner, ((Showcase.ChestRow)copy.Rows[1]).Chest);
        Assert.Same(inner.GetInChildren<Label>(), copy.Labels["a"]);
        Assert.Same(template.Template, copy.Template);
        Assert.Same(template.Settings, copy.Settings);
        Assert.Equal((1, 7), (template.Numbers[0], template.Rows[0].Amount));
    }

    [Fact]
    public void A_copy_of_a_live_object_has_its_present_settings_but_not_its_listeners()
    {
        var live = Written.Template("<object use='shared/button-green'><Showcase level='1' /></object>").Instantiate();
        var clicks = 0;
        // Added at run time, so the copy doesn't get it and a click on the copy leaves the count
        // at 0.
        live.Get<UiButton>()!.Clicked.Add(() => clicks++);
        (live.Get<Showcase>()!.Level, live.GetInChildren<Label>()!.Text, live.Rect.SizeDelta) = (2, "now", new Vector2(5));
        // Asks for the material before copying, so that there is one which the copy could wrongly
        // share.
        var material = live.Get<Image>()!.OwnMaterial;

        var copy = live.Instantiate();
        copy.Get<UiButton>()!.Clicked.Invoke();

        Assert.Equal(
            (2f, "now", new Vector2(5), 0), (copy.Get<Showcase>()!.Level, copy.GetInChildren<Label>()!.Text, copy.Rect.Size, clicks));
        Assert.Same(copy.Get<Image>(), copy.Get<UiButton>()!.Target);
        Assert.NotSame(material, copy.Get<Image>()!.OwnMaterial);
    }

    [Fact]
    public void Overrides_merge_by_name_and_leave_the_included_template_alone()
    {
        // The base has a, b, c and z. Removing b, moving c before a and adding d gives c, a, d, d,
        // z: the two new objects of one name aren't merged with each other, and z stays last
        // because of its front attribute.
        var main = Written.Template("""
            <object use="base">
              <Showcase template="base" />
              <CanvasGroup remove="true" />
              <object name="a/deep" text="new" />
              <object name="b" remove="true" />
              <object name="d" /><object name="d" />
              <object name="c" before="a" />
            </object>
            """, ("base", """
            <object>
              <Showcase level="3" /><CanvasGroup />
              <object name="a"><object name="deep"><Label text="old" size="9" /></object></object>
              <object name="b" /><object name="c" /><object name="z" front="true" />
            </object>
            """));

        // Single proves two things: the CanvasGroup is gone, and the two Showcase elements became
        // one, which keeps the level 3 of the base.
        var (label, showcase) = (main.GetInChildren<Label>()!, (Showcase)Assert.Single(main.GetAll<Component>()));
        Assert.Equal(["c", "a", "d", "d", "z"], main.Transform.Children.Select(child => child.Name));
        Assert.Equal(("new", 9f, 3f), (label.Text, label.Size, showcase.Level));
        // The base is also used on its own here, and must not show the text that replaced its own
        // in "main".
        Assert.Equal("old", showcase.Template.GetInChildren<Label>()!.Text);
    }

    [Theory]
    [InlineData("rect='top-right -10 -20 30 40'", 160, 40, 30, 40)]
    [InlineData("rect='bottom 0 10 30 40' pivot='0.5 0.5'", 85, -10, 30, 40)]
    [InlineData("rect='fill 1 2 3 4'", 1, 4, 196, 94)]
    [InlineData("rect='fill 1 2 3 4' pivot='0 1'", 1, 4, 196, 94)]
    [InlineData("rect='fill-top 30 5 10 -2'", 5, 68, 185, 30)]
    [InlineData("rect='fill-right 30 5 10'", 170, 10, 30, 85)]
    [InlineData("", 0, 0, 200, 100)]
    public void Rectangles_lie_where_the_template_says(string attributes, float x, float y, float width, float height)
    {
        // The parent is 200 by 100. For "top-right -10 -20 30 40", x is 200 - 10 - 30 = 160 and y
        // is 100 - 20 - 40 = 40. The numbers after "fill" are the margins left, top, right and
        // bottom, so "1 2 3 4" leaves 196 by 94 at (1, 4). After "fill-top" come the height, the
        // left and right margins and a shift, so y is 100 - 2 - 30 = 68.
        var copy = Written.Template($"<object rect='bottom-left 0 0 200 100'><object {attributes}><Image /></object></object>")
            .Instantiate();

        Assert.Equal(new Rect(x, y, width, height), copy.GetInChildren<Image>()!.Rect.WorldArea);
    }

    [Fact]
    public void Only_a_whole_bundle_opens_and_closing_it_destroys_its_assets_but_not_their_copies()
    {
        var (bytes, path) = (Written.Packed(("Popups/Gift", "<object><Image sprite='icon-coin' /></object>")),
            Path.Combine(Folders.Home, "b"));
        // An empty file, one without its last byte, one with a byte too many and one whose last
        // byte is inverted.
        foreach (var damaged in new byte[][] { [], bytes[..^1], [.. bytes, 0], [.. bytes[..^1], (byte)~bytes[^1]] })
        {
            File.WriteAllBytes(path, damaged);
            Assert.Null(Bundle.Open(path));
        }

        File.WriteAllBytes(path, bytes);
        var opening = Bundle.OpenAsync(path);
        _host.Until(() => opening.IsDone);
        // The file is whole now, but it can't be opened a second time until it is closed.
        Assert.Null(Bundle.Open(path));
        // The short name finds the entry regardless of case and folder, but there is no Label on
        // it, so the result is null.
        Assert.Null(opening.Result!.Load<Label>("gift"));
        var template = opening.Result.Load<Image>("gift")!;
        var copy = template.Instantiate();
        opening.Result.Close();

        // The template lives until the end of the frame, because objects in the scene may still copy it.
        Assert.True(template);
        _host.Step();
        Assert.Equal((false, true, true), ((bool)template, (bool)copy, (bool)copy.Sprite));
        // Once closed, the bundle opens again, and the full path is found with a backslash and
        // other case too.
        Assert.NotNull(Bundle.Open(path)?.Load<SceneObject>(@"popups\Gift"));
    }

    [Fact]
    public void The_shared_popup_opens_takes_taps_and_closes()
    {
        // Named objects such as "panel" change the parts of the shared popup with that name, while
        // objects without a name are added to it.
        var popup = Written.Template("""
            <object use="shared/popup">
              <object name="backdrop" before="background"><Image sprite="bg-beach" /></object>
              <object name="coins" use="shared/pill" rect="top-left 60 -26 350 72" text="1,250,000" before="background" />
              <object name="panel">
                <object name="title" text="OUT OF MOVES" />
                <object name="picture" rect="top 0 -100 800 440"><Image sprite="picture-tide-out" /></object>
                <object use="shared/label" rect="top 0 -560 760 80" text="The tide is out!"><Label size="56" /></object>
                <object use="shared/sentence" rect="top 0 -644 760 100"
                        text="It brings you 5 new moves in 12:40.\nOr call the big wave now:" />
                <object use="shared/button-green" rect="bottom 0 76 640 170" text="GET 50 MOVES">
                  <object use="shared/badge" text="2" />
                </object>
              </object>
            </object>
            """).Instantiate(Stage.Canvas());
        var animator = popup.Get<Animator>()!;
        // The test connects the button itself; the trigger starts the closing animation.
        _host.Find("close").Get<UiButton>()!.Clicked.Add(() => animator.SetTrigger("End"));
        _host.Pass(0.4f);
        _host.Picture("shared-popup");

        _host.Tap("close");
        // Waits just the length of the closing clip, by whose end all groups must have faded out
        // completely.
        _host.Pass(animator.ClipLength("popup-out"));

        Assert.All(popup.GetAllInChildren<CanvasGroup>(), group => Assert.Equal(0, group.Alpha));
    }
}
