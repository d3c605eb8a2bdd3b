using Zentro.Utilities;

namespace Zentro;

/// <summary>Shows a message in the debug panel. Controls that the message doesn't need are null.</summary>
public sealed class MessageUI : ContextedBehaviour, IReserved
{
    public Label? label;
    public UiButton? button;
    public Toggle? toggle;
    public Slider? slider;
    public TextField? input;

    public void Rollout() { }
}

/// <summary>Shows one kind of message in a row of the debug panel. Subclasses are found automatically.</summary>
public abstract class MessageUIBuilder
{
    static readonly Dictionary<Type, MessageUIBuilder?> messageBuildersByType = [];

    static MessageUIBuilder[] messageBuilders => field ??= Utils.EmitInheritors<MessageUIBuilder>();

    public static MessageUIBuilder? Get(Type messageType) => messageBuildersByType.TryGetValue(messageType, out var known)
        ? known
        : messageBuildersByType[messageType] = Array.Find(messageBuilders, builder => builder.IsSuitableFor(messageType));

    public abstract bool IsSuitableFor(Type messageType);

    /// <summary>
    /// Called when the entry is shown and at each refresh of the panel, so it should reuse the controls that the row already has.
    /// </summary>
    public abstract MessageUI? EmitMessageUI(DebugPanelEntryUI row, DebugPanel.Entry entry);
}

public sealed class TextMessageUIBuilder : MessageUIBuilder
{
    const int LongestInRow = 60;

    public static MessageUI Show(DebugPanelEntryUI row, string text, Color color)
    {
        var view = row.EmitMessageUI("TextMessageUI");
        // A row shows only the beginning of a long text. A tag that was cut in two would be shown as text, so all tags are removed first.
        view.label!.Text = row.extendMode ? text : Log.WithoutTags(text).Ellipsis(LongestInRow)!.Replace('\n', ' ');
        (view.label.Color, view.label.Align) = (color, row.extendMode ? Align.TopLeft : Align.Left);
        return view;
    }

    public override bool IsSuitableFor(Type messageType) => messageType.IsAssignableTo(typeof(IPlainTextMessage));

    public override MessageUI EmitMessageUI(DebugPanelEntryUI row, DebugPanel.Entry entry) =>
        Show(row, ((IPlainTextMessage)entry.message!).text, DebugPanel.GroupToColor(entry.group));
}

public sealed class ActionMessageUIBuilder : MessageUIBuilder
{
    public override bool IsSuitableFor(Type messageType) => messageType == typeof(ActionMessage);

    public override MessageUI EmitMessageUI(DebugPanelEntryUI row, DebugPanel.Entry entry)
    {
        var view = row.EmitMessageUI("ActionMessageUI");
        view.button!.Clicked.Set(((ActionMessage)entry.message!).action);
        return view;
    }
}

public sealed class VariableMessageUIBuilder : MessageUIBuilder
{
    static VariableUIBuilder[] all => field ??= Utils.EmitInheritors<VariableUIBuilder>();

    public override bool IsSuitableFor(Type messageType) => messageType == typeof(DebugVariableMessage);

    public override MessageUI? EmitMessageUI(DebugPanelEntryUI row, DebugPanel.Entry entry)
    {
        var variable = ((DebugVariableMessage)entry.message!).variable;
        return Array.Find(all, builder => builder.IsSuitableFor(variable.GetVariableType()))?.CastAndEmitMessage(row, variable);
    }
}
