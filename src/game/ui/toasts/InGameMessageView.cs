/*
 * Fills a toast with the data of its message. InGameMessagePanel calls InitMessage with an untyped
 * record, the generic base class checks the type, and the Show method of the concrete view sets
 * the label or picture.
 */
using Vexo.App;
using Vexo.Assets;
using static Vexo.UI.InGameMessagesService;

namespace Vexo.UI;

/// <summary>The content of a toast.</summary>
public abstract class InGameMessageView : Component
{
    protected Label _mainMessageText = null!;

    public abstract void InitMessage(ConvertableObject record);
}

/// <summary>The content of a toast for one kind of message. If <see cref="Show"/> throws, the toast is still shown and closed.</summary>
public abstract class InGameMessageView<TRecord>(string kind = "system") : InGameMessageView where TRecord : InGameMessageBase
{
    /// <summary>
    /// Sealed, so that a view can only override Show and can't bypass the type check or the catch.
    /// A null record fails the check too and is logged.
    /// </summary>
    public sealed override void InitMessage(ConvertableObject record)
    {
        try
        {
            if (record is TRecord message)
                Show(message);
            else
                VexoLog.LogError($"{GetType().Name}: messageData is not type of {typeof(TRecord).Name}!");
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{GetType().Name}: Error setting the {kind} message object!, ex -> {exception}", exception);
        }
    }

    protected abstract void Show(TRecord message);
}

public class SystemMessageView : InGameMessageView<SystemMessage>
{
    /// <summary>
    /// A null text empties the label.
    /// </summary>
    protected override void Show(SystemMessage message) => _mainMessageText.Text = message.mainMessageText ?? "";
}

/// <summary>
/// Inherits Show unchanged, so its record has to be a SystemMessage to pass the type check.
/// </summary>
public sealed class ConnectionLostMessageView : SystemMessageView;

public sealed class SlowConnectionMessageView : SystemMessageView;

public sealed class OutOfPickaxesMessageView : InGameMessageView<DigMessage>
{
    Image _pickaxeIcon = null!;

    /// <summary>
    /// Reads nothing from the message; its type alone is enough to choose the picture.
    /// </summary>
    protected override void Show(DigMessage message) => _pickaxeIcon.Sprite = IconsManager.GetPickaxeSprite();
}
