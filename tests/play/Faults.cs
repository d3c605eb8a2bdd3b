using System.Net;

namespace Gemtide.Testing;

/// <summary>What happens to one try. <paramref name="ask"/> passes it on to the server; waits count game time.</summary>
public delegate Task<HttpResponseMessage> Fault(Func<Task<HttpResponseMessage>> ask, CancellationToken timeOut);

public static class Faults
{
    /// <summary>Nobody listens.</summary>
    public static readonly Fault Refused = (_, _) => throw new HttpRequestException("Connection refused.");

    /// <summary>The request vanishes on its way.</summary>
    public static readonly Fault Silence = async (_, timeOut) =>
    {
        await Until.True(() => false, timeOut);
        throw new TimeoutException();
    };

    /// <summary>The server runs the command, then the connection breaks.</summary>
    public static readonly Fault Dropped = async (ask, _) =>
    {
        await ask();
        throw new HttpRequestException("Connection reset.");
    };

    /// <summary>The server runs the command, and half of its answer arrives.</summary>
    public static readonly Fault Cut = Changed(text => text[..(text.Length / 2)]);

    /// <summary>The server runs the command at once, and its answer takes this long.</summary>
    public static Fault Late(double seconds) => async (ask, timeOut) =>
    {
        var response = await ask();
        await Until.Passed(seconds * 1000, timeOut);
        return response;
    };

    public static Fault Changed(Func<string, string> change) => async (ask, _) =>
    {
        var response = await ask();
        response.Content = new StringContent(change(await response.Content.ReadAsStringAsync()));
        return response;
    };

    /// <summary>The answer says something else here and there. If it says nothing of the kind any more, the test fails.</summary>
    public static Fault Replaced(params (string Said, string Now)[] parts) => Changed(text => parts.Aggregate(text, (answer, part) =>
    {
        if (!answer.Contains(part.Said))
            Isolated.Unexpected.Add($"No answer to change: {part.Said}");
        return answer.Replace(part.Said, part.Now);
    }));

    /// <summary>Somebody else answers in the server's place.</summary>
    public static Fault Answer(string body, int status = 200) =>
        (_, _) => Task.FromResult(new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(body) });

    public static Fault Status(int status) => Answer("", status);
}

/// <summary>Stands between the game and the server: notes every request, and lets chosen ones go wrong.</summary>
public sealed class FaultyNetwork : DelegatingHandler
{
    readonly List<(string Path, Fault Fault)> _next = [];
    readonly List<(Predicate<string> Covers, Fault Fault)> _always = [];

    public FaultyNetwork() : base(Http.Handler) => Http.Handler = this;

    public sealed record Request(string Path, string Body, float At);

    public List<Request> Requests { get; } = [];
    public int Unanswered { get; private set; }

    /// <summary>An answer's pushes leave before it, but on a road of their own. This takes the luck out of who arrives first.</summary>
    public bool PushesComeFirst { get; set; }

    /// <summary>Here and below a path is any end of one: "move", "config.xml", or "" for all.</summary>
    public List<Request> To(string path) => Requests.FindAll(request => request.Path.EndsWith(path));

    /// <summary>The next tries on the path meet these faults, one each.</summary>
    public void Next(string path, params Fault[] faults) => _next.AddRange(faults.Select(fault => (path, fault)));

    public void Always(string path, Fault fault) => _always.Add((asked => asked.EndsWith(path), fault));

    /// <summary>Listed, but missing from the server.</summary>
    public void LoseBundles() => _always.Add((asked => asked.Contains("/Android/"), Faults.Status(404)));

    public void Heal()
    {
        _next.Clear();
        _always.Clear();
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken timeOut)
    {
        var path = request.RequestUri!.AbsolutePath;
        Requests.Add(new Request(path, request.Content is null ? "" : await request.Content.ReadAsStringAsync(), Time.UnscaledNow));

        var once = _next.Find(rule => path.EndsWith(rule.Path));
        _next.Remove(once);
        var fault = once.Fault ?? _always.Find(rule => rule.Covers(path)).Fault ?? ((ask, _) => ask());
        Unanswered++;
        try
        {
            var response = await fault(() => base.SendAsync(request, timeOut), timeOut);

            if (PushesComeFirst)
                await Task.Yield();
            return response;
        }
        finally
        {
            Unanswered--;
        }
    }
}
