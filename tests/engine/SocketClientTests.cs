/*
 * Runs the client against a Node server started as a child process, which prints its port as its
 * first line. Handlers put all that the client reports into one list, and Expect clears that list,
 * acts, lets the host run until enough entries have come and compares them in order.
 */
using System.Diagnostics;

namespace Gemtide.Engine.Tests;

public class SocketClientTests
{
    [Fact]
    public void The_client_talks_to_the_socket_io_package_of_npm_and_reconnects_after_a_break()
    {
        using var server = StartForeignServer();
        using var host = new TestHost();
        var client = new SocketClient($"http://127.0.0.1:{server.StandardOutput.ReadLine()}");
        List<string> heard = [];
        client.Connected += () => heard.Add("connected");
        client.Disconnected += () => heard.Add("disconnected");
        foreach (var name in new[] { "echo", "number", "alive" })
            client.On(name, json => heard.Add(name + json));

        Expect(client.Open, "connected");
        // Holds escaped quotes, characters outside ASCII, null and 2^53 - 1, the last of
        // JavaScript's safe integers. The text must come back character for character.
        const string record = """{"text":"é \"☃\"","list":[1,null,{"big":9007199254740991}]}""";
        Expect(() => client.Emit("echo", record), "echo" + record);
        Expect(() => client.Emit("count", """{"to":200}"""), [.. Enumerable.Range(0, 200).Select(n => $$"""number{"n":{{n}}}""")]);
        Expect(() => client.Emit("beats", """{"wanted":3}"""), "alive");
        Expect(() => client.Emit("kick", "{}"), "disconnected", "connected");
        Expect(() => client.Emit("break", "{}"), "disconnected", "connected");
        Expect(() => client.Emit("echo", "{}"), "echo{}");

        client.Close();
        // Gives a client that wrongly reconnects after Close the time to do so.
        host.Pass(10);
        Assert.False(client.IsOpen);
        Assert.Empty(host.Errors);
        // Disposing a Process doesn't end it, so the closed input is the sign to the server that
        // the test is over.
        server.StandardInput.Close();

        void Expect(Action act, params string[] expected)
        {
            heard.Clear();
            act();
            host.Until(() => heard.Count >= expected.Length);
            Assert.Equal(expected, heard);
        }
    }

    static Process StartForeignServer()
    {
        var folder = Path.GetFullPath("../../../../tests/engine/socket.io", AppContext.BaseDirectory);
        Assert.SkipUnless(Directory.Exists(Path.Combine(folder, "node_modules", "socket.io")), $"Run \"npm install\" in {folder} first.");
        return Process.Start(new ProcessStartInfo("node", "server.js")
        {
            WorkingDirectory = folder,
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
    }
}
