using System.ComponentModel;
using System.Diagnostics;

namespace Gemtide.Engine.Tests;

public class SocketClientTests
{
    [Fact]
    public void It_talks_to_the_socket_io_of_npm_and_comes_back_when_the_connection_ends()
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
        const string record = """{"text":"é \"☃\"","list":[1,null,{"big":9007199254740991}]}""";
        Expect(() => client.Emit("echo", record), "echo" + record);
        Expect(() => client.Emit("count", """{"to":200}"""), [.. Enumerable.Range(0, 200).Select(n => $$"""number{"n":{{n}}}""")]);
        Expect(() => client.Emit("beats", """{"wanted":3}"""), "alive");
        Expect(() => client.Emit("kick", "{}"), "disconnected", "connected");
        Expect(() => client.Emit("break", "{}"), "disconnected", "connected");
        Expect(() => client.Emit("echo", "{}"), "echo{}");

        client.Close();
        host.Pass(10);
        Assert.False(client.IsOpen);
        Assert.Empty(host.Errors);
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
        var folder = Path.Combine(AppContext.BaseDirectory, "socket.io");
        try
        {
            if (!Directory.Exists(Path.Combine(folder, "node_modules", "socket.io")))
            {
                using var npm = Start("npm", "install --no-audit --no-fund --ignore-scripts");
                npm.StandardOutput.ReadToEnd();
                npm.WaitForExit();
                Assert.SkipWhen(npm.ExitCode != 0, "npm could not install the package socket.io.");
            }
            return Start("node", "server.js");
        }
        catch (Win32Exception)
        {
            Assert.Skip("npm and node are not installed.");
            throw;
        }

        Process Start(string program, string arguments) => Process.Start(new ProcessStartInfo(program, arguments)
        {
            WorkingDirectory = folder,
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
    }
}
