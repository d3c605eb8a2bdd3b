/*
 * Exercises small scene components by writing objects as XML templates, instantiating them under a
 * KitHost and reading their state back. The tests cover animation and sorting helpers, repainting
 * by colour scheme, and areas that show composed pages. The host is created before any template is
 * instantiated, and in the tests with animation or pages it must be given time before the results
 * are read.
 */
using Zentro;
using Zentro.ComposedPages;

namespace Gemtide.Game.Tests.Kit;

public sealed class SmallComponentTests
{
    [Fact]
    public void Small_components_turn_play_and_sort_their_objects_and_report_movements() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var root = Written.Template("""
            <object>
              <object name="steps"><StepRotationAnimator stepAngle="10" frequency="4" /></object>
              <object name="spin">
                <RandomRotation randomizeOnEnable="false" speed="90" /><TransformConnector positionContorl="true" rotationContorl="true" />
              </object>
              <object name="sorted"><SpriteRenderer /><SetSortingLayer><sorting order="7" /></SetSortingLayer></object>
              <object name="popup" active="false">
                <ContentAnimator><clips><item name="in" clip="popup-in" /></clips></ContentAnimator>
                <ContentAnimatorAutoplay clipName="in" eventType="Enabled" wrapMode="Loop" /><SceneScriptEvent />
              </object>
              <object name="doomed"><DestroyOnLoad /></object>
            </object>
            """).Instantiate(null).Transform;
        List<string> heard = [];
        var (connector, popup) = (root.Find("spin").Get<TransformConnector>()!, root.Find("popup").Get<SceneScriptEvent>()!);
        (connector.onMove, connector.onRotate) = (() => heard.Add("moved"), () => heard.Add("turned"));
        popup.onEnable = () => heard.Add("shown");
        popup.active = true;
        host.Pass(0.9f);

        // In 0.9 seconds at 4 steps a second, 3.6 steps are due. The range accepts three or four
        // steps of 10 degrees.
        Assert.InRange(root.Find("steps")!.LocalAngle, 29, 41);
        // 90 * 0.9 = 81. The tolerance of 2 covers a frame more or less, which is 1.5 degrees.
        Assert.Equal(81, root.Find("spin")!.LocalAngle, 2f);
        // The object turns on the spot, so "moved" must not be heard. Distinct folds the repeated
        // turns into one.
        Assert.Equal(["shown", "turned"], heard.Distinct());
        Assert.Equal((7, null), (root.Find("sorted").Get<SpriteRenderer>()!.Order, root.Find("doomed")));
        Assert.True(popup.Get<ContentAnimator>()!.IsPlaying("in"));
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void A_scheme_paints_the_tags_that_it_knows_and_global_ones_keep_to_the_current_scheme() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var (red, blue, scheme) = (new Color(1, 0, 0), new Color(0, 0, 1), new UIColorScheme());
        // The two schemes disagree about "ink", so the colour of an object tells which scheme
        // painted it.
        UIColorScheme.current.SetColor("ink", red);
        scheme.SetColor("ink", blue);
        var root = Written.Template("""
            <object>
              <object><Image /><GraphicUIColorRepaint /><ColorSchemeRepaintTag colorTag="ink" /></object>
              <object active="false"><Image /><GraphicUIColorRepaint /><ColorSchemeRepaintTag colorTag="ink" global="false" /></object>
              <object><Image /><GraphicUIColorRepaint /><ColorSchemeRepaintTag colorTag="paper" global="false" /></object>
              <object><Trail /><TrailColorRepaint /><ColorSchemeRepaintTag colorTag="ink" global="false" /></object>
            </object>
            """).Instantiate(null);
        root.Repaint(scheme.Clone());

        // The global tag stays with the current scheme's red, the local one turns blue although
        // its object is inactive, and the unknown "paper" leaves its image white.
        Assert.Equal([red, blue, Color.White], root.GetAllInChildren<Image>().Select(image => image.Color));
        Assert.Equal(blue, root.GetInChildren<Trail>()!.StartColor);
    });

    [Fact]
    public void An_area_always_shows_its_single_page() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var area = Written.Template("""<object><ComposedArea><pageType className="WaitingPage" /></ComposedArea></object>""")
            .Instantiate(host.Find("canvas").Transform).Get<ComposedArea>()!;
        // Showing and closing another page must bring the area back to its own page type.
        area.Show(new ErrorPage("late"));
        area.GetCurrentPage()!.Close();
        ComposedPage.ByID("Popup")!.Show(new ErrorPage("Gone"));
        host.Pass(1);

        Assert.Equal(["Wait a moment"], area.GetAllInChildren<Label>().Select(label => label.Text));
        Assert.Equal(["Oops!", "Gone"], host.Find("Popup").GetAllInChildren<Label>().Select(label => label.Text));
        // .NET varies string hash codes between processes, so the key is computed here and not
        // written as a number.
        Assert.NotNull(AssetManager.Create<ComposedText>(nameof(ComposedText).GetHashCode()));
    });
}
