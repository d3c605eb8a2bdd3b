/*
 * Runs user paths, which are graphs of nodes written as text, and follows them through the lines
 * that they log. Launch wraps nodes and connections in a path called tour, reads it and starts a
 * clone. The first test leads one path past a wait, adverts, a page and a condition; the second
 * runs a path in two hosts that share a folder, to show that its state is saved. In both, the path
 * starts when the application loses focus.
 */
using System.Collections;
using Zentro;
using Zentro.UserPaths;
using ZMatchThree.Meta;

namespace Gemtide.Game.Tests.Kit;

public sealed class UserPathTests
{
    [Fact]
    public void A_path_waits_for_time_a_page_and_adverts_and_branches_on_what_the_player_owns() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        // A connection joins a node and port to another node and port. An advert node leaves by 3
        // when none is ready and by 2 when one has been seen, while its port 1 leads on along the
        // main path. HasAccessNode 8 feeds the condition of node 7, which leaves by 2 when it
        // holds.
        Launch(
            """
            {"type":"Zentro.UserPaths.UserPath+AppEvent", "ID":"1", "events":"8"},
            {"type":"Zentro.UserPaths.WaitNode", "ID":"2", "seconds":"2"}, {"type":"Zentro.UserPaths.AdShowNode", "ID":"3"},
            {"type":"Zentro.UserPaths.AdPreloadNode", "ID":"4"}, {"type":"Zentro.UserPaths.AdShowNode", "ID":"5"},
            {"type":"Zentro.UserPaths.WaitPageNode", "ID":"6", "pages":{"Field"}}, {"type":"Zentro.IfNode", "ID":"7"},
            {"type":"Zentro.UserPaths.HasAccessNode", "ID":"8", "accessKey":"reef"},
            {"type":"Zentro.LogNode", "ID":"10", "message":"path: no advert"}, {"type":"Zentro.LogNode", "ID":"11", "message":"path: seen"},
            {"type":"Zentro.LogNode", "ID":"12", "message":"path: owner"}
            """,
            """
            "(1, 1)-(2, 0)", "(2, 1)-(3, 0)", "(3, 3)-(10, 0)", "(3, 1)-(4, 0)", "(4, 1)-(5, 0)", "(5, 2)-(11, 0)", "(5, 1)-(6, 0)",
            "(6, 1)-(7, 0)", "(8, 1)-(7, 1)", "(7, 2)-(12, 0)"
            """);
        var adverts = FakeAdverts.Start();
        PlayerData.store.AddKeychain("pack", ["reef"]);

        // After 1.5 seconds the wait of two seconds is still running, so nothing is logged; the
        // next step passes it.
        Step(() => host.Focus(false), "");
        Step(() => { }, "no advert");
        Step(() => adverts.Ready = true, "no advert");
        Step(adverts.Finish!, "seen");
        // Pause is not among the pages that node 6 waits for, so the path stays where it is until
        // Field is shown.
        Step(() => Page.Get("Pause")!.Show(), "seen");
        Step(() => Page.Get("Field")!.Show(), "owner");
        Assert.Empty(host.Errors);

        // Acts, gives the path 1.5 seconds and compares the last path message without its
        // six-character prefix, or an empty text if there is none yet.
        void Step(Action action, string last)
        {
            action();
            host.Pass(1.5f);
            Assert.Equal(last, host.Log.LastOrDefault(line => line.StartsWith("path: "))?[6..] ?? "");
        }
    });

    [Fact]
    public void After_a_restart_a_path_goes_on_at_the_state_that_it_had_reached()
    {
        using var folder = new ScratchFolder();
        foreach (var run in new[] { 1, 2 })
        {
            var (first, home) = (run == 1, folder.Path);
            Isolated.Run(() =>
            {
                using var host = new KitHost(home: home);
                // The path names Lesson by its type name, so this assembly must be registered
                // before the text is read.
                Types.Register(typeof(Lesson).Assembly);
                Launch(
                    $$"""
                    {"type":"Zentro.UserPaths.UserPath+AppEvent", "ID":"1", "events":"8"},
                    {"type":"{{typeof(Lesson)}}", "ID":"2"}, {"type":"{{typeof(Lesson)}}", "ID":"3"}
                    """,
                    """ "(1, 1)-(2, 0)", "(2, 1)-(3, 0)" """);
                // Only the first run sends the event that starts the path. In the second, lesson 3
                // can come only from the stored state.
                host.Focus(!first);
                host.Pass(1.5f);

                Assert.Equal(first ? ["lesson 2", "lesson 3"] : ["lesson 3"], host.Log.Where(line => line.StartsWith("lesson")));
                // Each lesson lasts one second, so the first run ends in the middle of lesson 3
                // and stores 3. The second repeats that lesson, finishes it and leaves no state,
                // which reads as -1.
                Assert.Equal(first ? 3 : -1, Zentro.App.data.GetModule<UserPathData>().GetState("tour"));
            });
        }
    }

    static void Launch(string nodes, string connections)
    {
        var path = new UserPath();
        Serializator.FromTextData(path, $$"""{"ID":"tour", "nodes":{ {{nodes}} }, "connections":{ {{connections}} } }""");
        path.Clone().Launch();
    }

    public sealed class Lesson : SaveStateNode
    {
        /// <summary>
        /// This is no iterator, so the line is logged when Logic is called, before the wait begins.
        /// </summary>
        public override IEnumerator Logic()
        {
            Log.Info($"lesson {ID}");
            return new Wait(1);
        }
    }
}
