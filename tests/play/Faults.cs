using System.Net;

namespace Gemtide.Testing;

/// <summary>What happens to one attempt of a request. <paramref name="ask"/> sends it to the server. All waits are in game time.</summary>
public delegate Task<HttpResponseMessage> Fault(Func<Task<HttpResponseMessage>> ask, CancellationToken timeOut);

public static class Faults
{
    /// <summary>The connection is refused, as if no server were running.</summary>
    public static readonly Fault Refused = (_, _) => throw new HttpRequestException("Connection refused.");

    /// <summary>The request gets lost: the server doesn't receive it, and no answer comes.</summary>
    public static readonly Fault Silence = async (_, timeOut) =>
    {
        await Until.True(() => false, timeOut);
        throw new TimeoutException();
    };

    /// <summary>The server carries out the request, but the connection breaks before the answer.</summary>
    public static readonly Fault Dropped = async (ask, _) =>
    {
        await ask();
        throw new HttpRequestException("Connection reset.");
    };

    /// <summary>The server carries out the request, but only half of its answer arrives.</summary>
    public static readonly Fault Cut = Changed(text => text[..(text.Length / 2)]);

    /// <summary>The server carries out the request at once, but its answer arrives after this many seconds.</summary>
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

    /// <summary>Replaces parts of the server's answer. The test fails if the answer doesn't contain them.</summary>
    public static Fault Replaced(params (string Said, string Now)[] parts) => Changed(text => parts.Aggregate(text, (answer, part) =>
    {
        if (!answer.Contains(part.Said))
            Isolated.Unexpected.Add($"No answer to change: {part.Said}");
        return answer.Replace(part.Said, part.Now);
    }));

    /// <summary>Answers in place of the server, which doesn't receive the request.</summary>
    public static Fault Answer(string body, int status = 200) =>
        (_, _) => Task.FromResult(new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(body) });

    public static Fault Status(int status) => Answer("", status);
}

/// <summary>Stands between the game and the server. It records every request, and makes chosen ones fail.</summary>
public sealed class FaultyNetwork : DelegatingHandler
{
    readonly List<(string Path, Fault Fault)> _next = [];
    readonly List<(Predicate<string> Covers, Fault Fault)> _always = [];

    public FaultyNetwork() : base(Http.Handler) => Http.Handler = this;

    public sealed record Request(string Path, string Body, float At);

    public List<Request> Requests { get; } = [];
    public int Unanswered { get; private set; }

    /// <summary>
    /// If true, the messages that the server pushes over the socket arrive before the answer to the request that caused them. Otherwise
    /// either may arrive first.
    /// </summary>
    public bool PushesComeFirst { get; set; }

    /// <summary>
    /// The requests whose path ends with this text, for example "move" or "config.xml". An empty text stands for all requests.
    /// </summary>
    public List<Request> To(string path) => Requests.FindAll(request => request.Path.EndsWith(path));

    /// <summary>
    /// Gives these faults, in this order, to the next attempts of requests whose path ends with this text: one fault to each attempt.
    /// </summary>
    public void Next(string path, params Fault[] faults) => _next.AddRange(faults.Select(fault => (path, fault)));

    public void Always(string path, Fault fault) => _always.Add((asked => asked.EndsWith(path), fault));

    /// <summary>Makes all downloads of bundles fail, as if the files were missing on the server.</summary>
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
