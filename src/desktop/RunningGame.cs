using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Gemtide.Engine;

namespace Gemtide.Desktop;

/// <summary>
/// Two games can't use the same data folder. So a newly started game calls the one that already runs with that folder. The running game
/// comes to the front and, if the caller has a link, opens it. The link may come from any web page, so it can't be trusted.
/// </summary>
static class RunningGame
{
    const int LongestLink = 2048;
    const int MillisecondsToConnect = 200;

    /// <summary>How long one game waits for another to start, close or answer. Normally, each of these takes much less time.</summary>
    public static TimeSpan Patience { get; } = TimeSpan.FromSeconds(10);

    static string PipeName => $"gemtide-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Folders.Home)))[..16]}";

    /// <summary>Returns the text as a URI if it is a gemtide://... link and not too long, otherwise null.</summary>
    public static Uri? LinkIn(string text) =>
        text.Length <= LongestLink && Uri.TryCreate(text, UriKind.Absolute, out var link) && link.Scheme == "gemtide" ? link : null;

    /// <returns>True if the running game has answered. A game that is still starting, is closing or hangs doesn't answer.</returns>
    public static bool TryCall(Uri? link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(
                ".", PipeName, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            using var patience = new CancellationTokenSource(Patience);
            pipe.Connect(MillisecondsToConnect);

            // On Windows a write waits until the other side reads, which a game that hangs never does. So the write has a time limit.
            pipe.WriteAsync(Encoding.UTF8.GetBytes($"{link?.AbsoluteUri}\n"), patience.Token).AsTask().GetAwaiter().GetResult();
            return pipe.ReadAsync(new byte[1], patience.Token).AsTask().GetAwaiter().GetResult() == 1;
        }
        catch (Exception failure) when (
            failure is IOException or TimeoutException or OperationCanceledException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Answers newly started games that call this one. Runs on the main thread, so that a game that hangs doesn't answer. The new game then
    /// shows a message instead of just ending.
    /// </summary>
    public static async Task Listen(Action<Uri> open)
    {
        while (true)
        {
            using var pipe = new NamedPipeServerStream(
                PipeName, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.WaitForConnectionAsync();
            try
            {
                using var patience = new CancellationTokenSource(Patience);
                var text = await new StreamReader(pipe).ReadLineAsync(patience.Token);
                Display.ComeForward();
                if (LinkIn(text ?? "") is { } link)
                    Guarded.Each(open, link);
                else if (text != "")
                    Log.Warning("A link into the game can't be read.");
                await pipe.WriteAsync(new byte[1], patience.Token);
            }
            catch (Exception failure) when (failure is IOException or OperationCanceledException)
            {
                // The newly started game has ended, or doesn't answer in time.
            }
        }
    }
}
