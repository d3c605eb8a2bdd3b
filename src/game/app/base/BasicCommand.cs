/*
 * Base classes for work that runs once: without a result, with a result, or asynchronously.
 * Execute claims the command through the shared Claim method, then runs the subclass's override
 * and logs an exception from it instead of passing it on. A failed command stays claimed, so
 * another try needs a new object.
 */
namespace Vexo.App;

/// <summary>A piece of work that runs only once. If it throws, the exception is logged.</summary>
public abstract class BasicCommand
{
    bool _isExecuted;

    public void Execute()
    {
        if (!Claim(this, ref _isExecuted))
            return;

        try
        {
            InternalExecute();
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"Error in Executing Command {GetType().FullName}", exception);
            OnCommandFailed();
        }
    }

    protected abstract void InternalExecute();

    protected virtual void OnCommandFailed() { }

    protected virtual void ResetCommand() { }

    /// <summary>
    /// The flag is set before the work starts, so a command that calls its own Execute is refused
    /// too.
    /// </summary>
    internal static bool Claim(object command, ref bool isExecuted)
    {
        if (!isExecuted)
            return isExecuted = true;

        VexoLog.LogError($"Command {command.GetType().FullName}, was already executed");
        return false;
    }
}

public abstract class BasicCommand<T>
{
    bool _isExecuted;

    public T? Execute()
    {
        try
        {
            // A refused call and a failed one both give default, for example 0 for an int.
            return BasicCommand.Claim(this, ref _isExecuted) ? InternalExecute() : default;
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"Error in Executing Command {GetType().FullName}, ex -> {exception}", exception);
            return default;
        }
    }

    protected abstract T InternalExecute();
}

public abstract class BasicCommandAsync
{
    bool _isExecuted;

    public async Task Execute()
    {
        try
        {
            // The await must stay inside the try. Otherwise an exception thrown after the
            // override's first await would reach the caller through the task.
            if (BasicCommand.Claim(this, ref _isExecuted))
                await InternalExecuteAsync();
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"Error executing Command {GetType().FullName}, ex -> {exception}", exception);
        }
    }

    protected abstract Task InternalExecuteAsync();
}
