/*
 * Runs a toast from start to end. InitMessage adds the view that fits the type of the record,
 * starts the intro and schedules Leave after the configured duration. Leave plays the outro and
 * destroys the panel when it is over. If the setup fails, the panel is destroyed at once.
 */
using Vexo.App;
using static Vexo.UI.InGameMessagesService;
using static Vexo.UI.PopupsPaths;

namespace Vexo.UI;

/// <summary>The panel of one toast. It creates the view for the message, slides in, waits and slides out.</summary>
public sealed class InGameMessagePanel : Component
{
    const string _className = nameof(InGameMessagePanel);

    Transform _messageContainer = null!;
    Animator _animator = null!;

    public void InitMessage(ConvertableObject? record)
    {
        try
        {
            // False means that the view's template wasn't found. The panel then goes away before
            // any animation or sound starts.
            if (!AddView(record))
            {
                DestroyObject();
                return;
            }

            _animator.SetTrigger("Start");
            SoundManager.PlaySound(record is RefusalMessage or DigMessage ? "RefusalEffect" : "ToastEffect");
            Jobs.After(GameManager.GetToastMessageDurationTime(), Leave, Object);
        }
        catch (Exception exception)
        {
            VexoLog.LogException(
                $"{_className}: Error setting the in-game message panel with message data of {record}, ex -> {exception}", exception);
            // The panel is removed before the exception is passed on, so the caller learns of the
            // failure and no half-built toast stays on screen. Errors inside a view's Show don't
            // get here, because InGameMessageView catches them.
            DestroyObject();
            throw;
        }
    }

    public void DestroyObject() => Object.Destroy();

    /// <summary>
    /// The type of the record selects the template. For null or any other type no view is added,
    /// but the result is still true, so the panel slides in and out as usual.
    /// </summary>
    bool AddView(ConvertableObject? record) => record switch
    {
        NewsFeedService.NewsFeedMessage => AddView(record, INGAME_MESSAGE_VIEW_PREFAB, "inGameMessageViewPrefab"),
        SlowConnectionMessage => AddView(record, SLOW_CONNECTION_MESSAGE_VIEW_PREFAB, "slowConnectionMessageView"),
        ConnectionLostMessage => AddView(record, CONNECTION_LOST_MESSAGE_VIEW_PREFAB, "connectionLostMessageView"),
        DigMessage => AddView(record, OUT_OF_PICKAXES_MESSAGE_VIEW_PREFAB, "outOfPickaxesViewPrefab"),
        SystemMessage => AddView(record, INGAME_SYSTEM_MESSAGE_VIEW_PREFAB, "systemMessageViewPrefab"),
        _ => true,
    };

    bool AddView(ConvertableObject record, string template, string nameInLog)
    {
        if (Utils.GetMessageViewPrefab<InGameMessageView>(template) is not { } view)
        {
            VexoLog.LogError($"{_className}: Error getting {nameInLog}!");
            return false;
        }

        view.Instantiate(_messageContainer).InitMessage(record);
        return true;
    }

    void Leave()
    {
        _animator.SetTrigger("End");
        // Waits for the length of the outro clip, because destroying the panel right away would
        // cut the animation off.
        Utils.GetMethodWithDelay(_animator.GetAnimationDuration("Toast_TextPopup_Outro"), Object, DestroyObject);
    }
}
