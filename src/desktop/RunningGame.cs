using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Gemtide.Engine;

namespace Gemtide.Desktop;

/// <summary>
/// Calls the game that plays on this folder already, since two can't share it: the player wants to see its window, or has followed a
/// link, for which the system starts the program anew. Only this user's programs can write here, but a link may come from anywhere.
/// </summary>
static class RunningGame
{
    const int LongestLink = 2048;
    const int MillisecondsToConnect = 200;

    /// <summary>Many times what a game takes to start, to close or to answer.</summary>
    public static TimeSpan Patience { get; } = TimeSpan.FromSeconds(10);

    static string PipeName => $"gemtide-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Folders.Home)))[..16]}";

    /// <summary>Null for anything but a link into the game.</summary>
    public static Uri? LinkIn(string text) =>
        text.Length <= LongestLink && Uri.TryCreate(text, UriKind.Absolute, out var link) && link.Scheme == "gemtide" ? link : null;

    /// <returns>Whether the game has done it. One that starts doesn't listen yet, and one that is closing or hangs never answers.</returns>
    public static bool TryCall(Uri? link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(
                ".", PipeName, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            using var patience = new CancellationTokenSource(Patience);
            pipe.Connect(MillisecondsToConnect);

            // Windows holds up a write until it is read, and a game that hangs never reads.
            pipe.WriteAsync(Encoding.UTF8.GetBytes($"{link?.AbsoluteUri}\n"), patience.Token).AsTask().GetAwaiter().GetResult();
            return pipe.ReadAsync(new byte[1], patience.Token).AsTask().GetAwaiter().GetResult() == 1;
        }
        catch (Exception failure) when (
            failure is IOException or TimeoutException or OperationCanceledException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Hears such calls from now on. All is done and answered on the main thread, so by a game that runs.</summary>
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
                // The caller has gone.
            }
        }
    }
}
