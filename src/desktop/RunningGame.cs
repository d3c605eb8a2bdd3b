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
    const int MillisecondsToAnswer = 10_000;

    static string PipeName => $"gemtide-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Folders.Home)))[..16]}";

    /// <summary>Null for anything but a link into the game.</summary>
    public static Uri? LinkIn(string text) =>
        text.Length <= LongestLink && Uri.TryCreate(text, UriKind.Absolute, out var link) && link.Scheme == "gemtide" ? link : null;

    /// <returns>Whether a game has heard it.</returns>
    public static bool TryCall(Uri? link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", PipeName, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(MillisecondsToAnswer);
            pipe.Write(Encoding.UTF8.GetBytes(link?.OriginalString ?? ""));
            return true;
        }
        catch (Exception failure) when (failure is IOException or TimeoutException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Hears such calls until the program ends.</summary>
    public static async Task Listen(Action<Uri> open)
    {
        while (true)
        {
            using var pipe = new NamedPipeServerStream(
                PipeName, PipeDirection.In, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.WaitForConnectionAsync();
            var text = await Read(pipe);
            MainThread.Post(Display.ComeForward);
            if (text != null && LinkIn(text) is { } link)
                MainThread.Post(() => open(link));
            else if (text != "")
                Log.Warning("A link into the game can't be read.");
        }
    }

    static async Task<string?> Read(Stream pipe)
    {
        var bytes = new byte[LongestLink + 1];
        using var patience = new CancellationTokenSource(MillisecondsToAnswer);
        try
        {
            var length = await pipe.ReadAtLeastAsync(bytes, bytes.Length, throwOnEndOfStream: false, patience.Token);
            return Encoding.UTF8.GetString(bytes, 0, length);
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException)
        {
            return null;
        }
    }
}
