/*
 * Checks what the player sees of the kit: page transitions, refreshed labels, stacked dialogs and
 * the elements on them. The tests launch a KitHost, act through the page classes or through
 * simulated taps and typing, and let time pass so that transitions can finish. Most then check
 * that no error was logged, because the host collects errors that would otherwise go unnoticed.
 */
using Zentro;
using Zentro.ComposedPages;
using Page = Zentro.Page;

namespace Gemtide.Game.Tests.Kit;

public sealed class PageTests
{
    [Fact]
    public void Pages_requested_during_a_transition_are_shown_in_order_and_lead_back() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var panel = ComposedPage.ByID("Popup").Get<UIPanel>()!;
        // Links the page to the one panel whose state the trace records.
        Page With(string id, Page.Mode mode) => new() { ID = id, panels = [new() { linkID = panel.linkID, mode = mode }] };
        List<string> shown = [];
        host.Pass(1);
        Page.onShow += page => shown.Add($"{page.ID}:{panel.active}");

        // All four requests come while the first transition is still to run, so they have to wait
        // their turn. After 0.2 seconds only "open" has been shown.
        With("open", Page.Mode.Enable).Show();
        With("leave", Page.Mode.Ignore).Show();
        new Page { ID = "none", defaultMode = Page.Mode.Disable }.Show(immediate: true);
        Page.Back();
        host.Pass(0.2f);
        Assert.Equal(["open:True"], shown);

        host.Pass(0.3f);
        Page.Back();
        Page.Back();
        // Ignore leaves the panel as it was: "leave" finds it on after "open", but off when coming
        // back from "none".
        Assert.Equal(["open:True", "leave:True", "none:False", "leave:False", "open:True"], shown);

        // Switching the panel off from outside must also end its transition, or the pages would
        // wait for it.
        panel.active = false;
        Assert.False(Page.IsAnimating);
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void Refreshing_survives_a_failing_view_and_keeps_labels_current() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        host.Pass(1);
        var (coins, lateRefreshes) = (3, 0);
        ReferenceValues.Add("Coins", () => coins);
        var broken = new UIRefreshAction(() => throw new InvalidOperationException());
        UIRefresh.Add(broken);
        // Adds another action in the middle of a refresh. That one may run only from the next
        // refresh on.
        UIRefresh.Add(new UIRefreshAction(() => UIRefresh.Add(new UIRefreshAction(() => lateRefreshes++))));
        var label = new SceneObject("label").Add<Label>();
        var format = label.Object.Add<LabelFormat>();
        format.format = "{who} has {@Coins}, {@Unknown} and {nothing}";
        format.InitializeWords();
        format["who"] = "Ada";
        host.Step();
        // An unknown reference counts as 0, and a word without a value shows its own name.
        Assert.Equal("Ada has 3, 0 and nothing", label.Text);

        coins = 4;
        // The earliest request wins: nothing happens at 1.9 seconds, and the refresh has come by
        // 2.1.
        UIRefresh.InvokeDelayed(5);
        UIRefresh.InvokeDelayed(2);
        UIRefresh.InvokeDelayed(4);
        host.Pass(1.9f);
        Assert.Equal(0, lateRefreshes);
        host.Pass(0.2f);
        // One error in the whole test means that the failing action isn't reported again at the
        // second refresh.
        Assert.Equal(("Ada has 4, 0 and nothing", 1, 1), (label.Text, lateRefreshes, host.Errors.Length));
    });

    [Fact]
    public void A_closed_dialog_leads_back_to_the_one_below_it_unless_that_was_accepted() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var popup = ComposedPage.ByID("Popup")!;
        var (name, answers) = ("", 0);
        // The last argument accepts only names of fewer than five letters.
        var rename = new RenamePage("Ada", entered => name = entered, entered => entered.Length < 5);
        var info = new InfoPage("Well done", " The tide has brought you a gift. ", Resources.Load<Sprite>("icon-gift"));
        var accept = new AcceptPage("Do you really want to start the village again? All buildings will be gone.", "Yes", () =>
        {
            answers++;
            popup.Show(info);
        });

        popup.Show(rename);
        Settle("composed-rename");
        popup.Show(accept);
        Settle("composed-accept");
        // Rename is already open below, and asking for it again must not lift it above the
        // question.
        popup.Show(rename);
        Settle();
        Assert.Same(accept, popup.GetCurrentPage());
        host.Tap("ComposedButton");
        Settle("composed-info");
        Assert.Equal((1, info), (answers, popup.GetCurrentPage()));

        // Two taps without a pause may close only the info page, not the dialog below it as well.
        host.Tap("panel");
        host.Tap("panel");
        Settle();
        // The accepted question is gone for good, so the way back skips it.
        Assert.Same(rename, popup.GetCurrentPage());

        var closed = rename.Wait().Run();
        host.Tap("field");
        // Typing continues the present name to "Adamant", which is too long, so the dialog stays
        // open. Three backspaces then leave "Adam".
        host.Type("mant");
        host.Tap("ComposedButton");
        Settle();
        Assert.Equal(("", false), (name, closed.isComplete));
        host.Tap("field");
        host.Type("\b\b\b");
        host.Tap("ComposedButton");
        Settle();
        Assert.Equal(("Adam", true, false), (name, closed.isComplete, popup.IsShown()));
        // Closed pages must not leave their objects behind.
        Assert.Equal(0, popup.GetContainer().ChildCount);
        Assert.Empty(host.Errors);

        // Gives the transitions a second to finish, so that taps and pictures meet a dialog at
        // rest.
        void Settle(string? picture = null)
        {
            host.Pass(1);
            if (picture is not null)
                host.Picture(picture);
        }
    });

    [Fact]
    public void A_dialog_can_be_closed_while_it_is_still_opening() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var popup = ComposedPage.ByID("Popup")!;
        var (wait, later) = (new WaitingPage(), new InfoPage("Later", "", null));

        popup.Show(wait);
        wait.Close();
        host.Pass(1);
        Assert.False(popup.IsShown());

        popup.Show(later);
        // Closes the page before it starts to open, in the middle of opening, and when it is fully
        // open. The frame count is part of the compared tuple, so a failure tells which case it
        // was.
        foreach (var frames in new[] { 0, 3, 60 })
        {
            popup.Show(wait);
            var waited = wait.Wait().Run();
            host.Step(frames);
            wait.Close();
            host.Pass(2);
            Assert.Equal((frames, later, true, true), (frames, popup.GetCurrentPage(), later.visible, waited.isComplete));
        }
    });

    [Fact]
    public void Elements_react_to_taps_and_a_button_still_works_after_any_interrupted_press() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        List<string> heard = [];
        ComposedButton done = null!;
        ComposedPage.ByID("Popup")!.Show(new FastPage(page =>
        {
            page.AddElement<ComposedTitle>().SetTitle("Settings");
            page.AddElement<ComposedText>().SetText("Make yourself at home.");
            var rows = page.AddElement<ComposedContainer>();
            var slider = rows.AddElement<ComposedSlider>();
            var toggle = rows.AddElement<ComposedToggle>();
            var selector = rows.AddElement<ComposedValueSelector>();
            slider.SetTitle("Music");
            slider.SetRange(new IntRange(0, 10), 8);
            slider.onValueChanged = _ => heard.Add($"music {slider.Int()}");
            toggle.SetTitle("Hints");
            toggle.onValueChanged = on => heard.Add($"hints {on}");
            selector.SetTitle("Language");
            selector.SetValues(["English", "Deutsch", "Svenska"]);
            // The index is out of range and ends at 0. That is why "left" then wraps to 2, and
            // "right" returns to 0.
            selector.SetValue(-5);
            selector.onSelect = id => heard.Add($"language {id}");
            (done = page.AddElement<ComposedButton>()).SetLabel("Done");
        }));
        host.Pass(1);
        // Drops what setting up the elements may have reported, leaving only the taps.
        heard.Clear();
        // A tap hits the middle of the slider, which is 5 in the range from 0 to 10.
        Array.ForEach(["slider", "switch", "left", "right"], host.Tap);
        host.Pass(0.5f);
        host.Picture("composed-elements");
        Assert.Equal(["music 5", "hints True", "language 2", "language 0"], heard);

        var (clicks, middle) = (0, host.PixelOf(done.Object));
        // Counts the click before throwing, so a failing handler is still counted and logs one
        // error.
        done.onClick = () => throw new InvalidOperationException($"click {++clicks}");
        // Four ways to spoil a press between pushing and releasing: the pointer leaves, the button
        // is disabled, it is hidden by a routine, or all input is locked.
        Action[] spoilers =
        [
            () => host.Move(middle + new Vector2(0, 300)),
            () => done.SetInteractable(false),
            () => GlobalCoroutine.Instance.core.SingleCall(() => done.active = false),
            InputLock.LockEverything,
        ];
        foreach (var spoil in spoilers)
        {
            var before = clicks;
            host.Press(middle);
            spoil();
            host.Release();
            done.active = true;
            host.Pass(0.3f);
            // A spoiled press must not click, and the button must return to its full size.
            Assert.Equal((before, Vector3.One), (clicks, done.Transform.LocalScale));

            InputLock.Unlock();
            done.SetInteractable(true);
            host.Tap(middle);
            host.Pass(0.3f);
            Assert.Equal(before + 1, clicks);
        }
        // Only the one good tap per round reached the handler and logged its error.
        Assert.Equal(spoilers.Length, host.Errors.Length);
    });
}
