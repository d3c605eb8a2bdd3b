using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>
/// Thrown when players can't be read or stored, for example because the disk is full or a permission is missing. The client is told the
/// reason.
/// </summary>
sealed class ClosedFolder(string folder, Exception failure)
    : Refusal($"Gemtide can't keep your game in {folder}: {ReasonOf(folder, failure)}")
{
    // A SqliteException doesn't tell why the database failed. So this method writes an ordinary file into the same folder: if writing
    // fails too, its exception tells the reason.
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
