using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>Players can't be read or written: a full disk, a missing right, a file in the way. Whoever asks is told what to mend.</summary>
sealed class ClosedFolder(string folder, Exception failure)
    : Refusal($"Gemtide can't keep your game in {folder}: {ReasonOf(folder, failure)}")
{
    // SQLite only knows that it failed. Whoever writes a file in the same place hears why.
    static string ReasonOf(string folder, Exception failure)
    {
        if (failure is not SqliteException)
            return failure.Message;

        var trial = Path.Combine(folder, "trial");
        try
        {
            File.WriteAllBytes(trial, new byte[1 << 16]);
            return failure.Message;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            return cause.Message.Replace($" : '{trial}'", "");
        }
        finally
        {
            File.Delete(trial);
        }
    }
}
