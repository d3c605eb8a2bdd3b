namespace Zentro;

/// <summary>
/// Holds the value of an entry in the debug panel. There is one class for each kind of value, and the classes are found automatically.
/// </summary>
public interface IMessage
{
    /// <summary>Of the classes that can hold a value, the one with the lowest number gets it.</summary>
    int CastPriority { get; }

    /// <summary>Returns a new message of this class, or null if the class can't hold the value.</summary>
    IMessage? TryToEmitFor(object? value);

    /// <returns>False if this message can't hold the value. Otherwise, it holds the value from now on.</returns>
    bool Update(object? value);

    bool IsExtendable();
}

public abstract class Message<Self> : IMessage where Self : Message<Self>, new()
{
    public virtual int CastPriority => 1;

    public IMessage? TryToEmitFor(object? value) => new Self() is var message && message.Update(value) ? message : null;

    public abstract bool Update(object? value);

    public virtual bool IsExtendable() => false;
}

public interface IPlainTextMessage : IMessage
{
    /// <summary>A text with more characters than this can be expanded.</summary>
    const int ShortText = 20;

    string text { get; }
}

public sealed class NullMessage : Message<NullMessage>, IPlainTextMessage
{
    public override int CastPriority => 0;
    public string text => "null";

    public override bool Update(object? value) => value is null;
}

public sealed class TextMessage : Message<TextMessage>, IPlainTextMessage
{
    public string text { get; private set; } = "";

    public override bool Update(object? value)
    {
        text = value as string ?? text;
        return value is string;
    }

    public override bool IsExtendable() => text.Length > IPlainTextMessage.ShortText;
}

public sealed class OtherMessage : Message<OtherMessage>, IPlainTextMessage
{
    Type? type;

    public override int CastPriority => int.MaxValue;
    public string text { get; private set; } = "";

    public override bool Update(object? value)
    {
        if (value is null || (type ??= value.GetType()) != value.GetType())
            return false;

        text = value.ToString() ?? "";
        return true;
    }

    public override bool IsExtendable() => text.Length > IPlainTextMessage.ShortText;
}

/// <summary>Shows a report, which is refreshed once a second while it is visible.</summary>
public sealed class ReportMessage : Message<ReportMessage>, IPlainTextMessage
{
    readonly DelayedAccess gate = new(1);
    Report? report;

    public string text
    {
        get
        {
            if (gate.GetAccess())
                field = report!.Refresh() ? report.Describe() : "";
            return field;
        }
    } = "";

    public override bool Update(object? value)
    {
        report = value as Report ?? report;
        return value is Report;
    }

    public override bool IsExtendable() => true;
}

public sealed class ActionMessage : Message<ActionMessage>
{
    public Action action { get; private set; } = null!;

    public override bool Update(object? value)
    {
        action = value as Action ?? action;
        return value is Action;
    }
}

public sealed class DebugVariableMessage : Message<DebugVariableMessage>
{
    public DebugVariable variable { get; private set; } = null!;

    public override bool Update(object? value) => value is DebugVariable offered && (variable ??= offered) == offered;
}
