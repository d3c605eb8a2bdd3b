namespace ZDebug;

public interface IMessage
{
    string head { get; }
}

public readonly record struct PlainMessage(string head) : IMessage;

public readonly record struct ErrorMessage(string head) : IMessage;

public readonly record struct ExceptionMessage(Exception exception) : IMessage
{
    public string head => exception.Message;
}

public interface ILogger
{
    void OnLogMessage(IMessage message);
}

/// <summary>A log to which any thread can write. All messages go to the engine's log too.</summary>
public static class Log
{
    static readonly Lock locker = new();
    static readonly List<ILogger> loggers = [new EngineConsole()];

    public static void AddLogger(ILogger logger)
    {
        lock (locker)
            loggers.Add(logger);
    }

    public static void RemoveLogger(ILogger logger)
    {
        lock (locker)
            loggers.Remove(logger);
    }

    public static void Plain(object message) => Write(new PlainMessage(message.ToString() ?? ""));

    public static void Error(string text) => Write(new ErrorMessage(text));

    public static void Exception(Exception exception) => Write(new ExceptionMessage(exception));

    static void Write(IMessage message)
    {
        lock (locker)
        {
            foreach (var logger in loggers)
                logger.OnLogMessage(message);
        }
    }

    sealed class EngineConsole : ILogger
    {
        public void OnLogMessage(IMessage message)
        {
            if (message is ExceptionMessage failure)
                Gemtide.Engine.Log.Exception(failure.exception);
            else if (message is ErrorMessage)
                Gemtide.Engine.Log.Error(message.head);
            else
                Gemtide.Engine.Log.Info(message.head);
        }
    }
}
