/*
 * Sends each message to the engine's log at info level: the other methods turn their arguments
 * into text and end in logDebug, so the type and the two flags choose nothing here.
 */
using SocketAPI;

namespace Providers.Logger;

public interface ILogger
{
    void logMsg(LogType type, object msg, string customMessage, bool writeToAL, bool writeToConsole);
    void logMsg(LogType logType, object msg, bool writeToAL);
    void logDebug(string msg);
    void logSocketAPIerror(string socketAPIcommand, SocketAPIError socketAPIerror);
}

/// <summary>Writes to the console only, whatever the type of the message.</summary>
public sealed class Log : ILogger
{
    /// <summary>
    /// Interpolation turns a null msg into an empty text.
    /// </summary>
    public void logMsg(LogType type, object msg, string customMessage, bool writeToAL, bool writeToConsole) => logDebug($"{msg}");

    public void logMsg(LogType logType, object msg, bool writeToAL) => logDebug($"{msg}");

    public void logDebug(string msg) => Gemtide.Engine.Log.Info(msg);

    public void logSocketAPIerror(string socketAPIcommand, SocketAPIError socketAPIerror) => logDebug(socketAPIcommand);
}
