/*
 * Checks the player's address and message, posts them and reports the outcome. Submit does the
 * checks and sends, and OnResult either closes the popup or shows the reason and enables the
 * button for another try. Watch shows and clears errors while the player edits. The popup may be
 * gone when the answer arrives, so OnResult then reports through InGameMessagesService.
 */
using Vexo.App;

namespace Vexo.UI;

public sealed class ShowContactUsPopupCommand() : GetPopupCommand(PopupsNames.CONTACT_US_POPUP);

/// <summary>Lets the player write to the game's support team. If sending fails, the text stays in the fields.</summary>
public sealed class ContactUsPopup : PopupBase
{
    /// <summary>
    /// Counted after trimming. The error text in Submit spells out the same number, so change both
    /// together.
    /// </summary>
    const int ShortestMessage = 5;

    TextField _emailInputField = null!;
    TextField _messageInputField = null!;
    Label _errorsText = null!;
    VexoButton _submitButton = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        Reset();
        Watch(_emailInputField, "Email can't be empty!");
        Watch(_messageInputField, "Message can't be empty!");
        _submitButton.AddListener(Submit);
    }

    void Watch(TextField field, string whenEmpty)
    {
        field.Changed.Add(text =>
        {
            if (text.Length > 0)
                Reset();
        });
        // An emptied field is reported only when the player leaves it, not while typing. Spaces
        // alone count as empty.
        field.EditEnded.Add(text =>
        {
            if (string.IsNullOrWhiteSpace(text))
                ShowError(whenEmpty);
        });
    }

    void Reset()
    {
        _submitButton.Interactable = true;
        _errorsText.Text = "";
    }

    void ShowError(string errorText) => _errorsText.Text = errorText.Color(new Color(1, 0, 0));

    void Submit()
    {
        var request = new ContactUsRequest { email = _emailInputField.Text.Trim(), msg = _messageInputField.Text.Trim() };
        if (request.email.Length == 0 || request.msg.Length == 0)
            return;

        // "  hey  " is trimmed to 3 characters and refused, while "hello" has 5 and passes.
        if (request.msg.Length < ShortestMessage)
        {
            ShowError("The message's length must\nbe at least 5 characters long!");
            return;
        }

        _submitButton.Interactable = false;
        HttpProvider.PostData<ContactUsResponse>(
                HttpAPICommands.SEND_MESSAGE_TO_SUPPORT, request, HttpRequestType.Cached, canBeSendTwice: true)
            .OnResultReceived(OnResult)
            .Send();
    }

    void OnResult(ContactUsResponse? answer, HttpAPIError? error)
    {
        // Success needs both the flag and an absent or empty error. A set flag with an error text
        // counts as a failure.
        if (answer is { error: null or "", isSuccess: true })
        {
            InGameMessagesService.Instance.ShowSystemMessage("Message was sent successfully.");
            if (!IsDestroyed)
                ClosePopup();
            return;
        }

        if (answer == null)
            VexoLog.LogError($"ContactUsPopup: Response is NULL!, ex -> {error}");
        else
            VexoLog.Log($"ContactUsPopup: Error, ex -> {answer.error}");
        if (IsDestroyed)
        {
            InGameMessagesService.Instance.ShowRefusal("Your message to the support\ncould not be sent.");
            return;
        }

        // Reset comes first because it clears the error line. A reason such as "invalid email" is
        // shown as "Invalid email!", and a missing answer or reason gives the general text.
        Reset();
        ShowError((answer?.error is { Length: > 0 } reason ? reason.FirstCharToUpper() : "The message could not be sent") + "!");
    }

    public sealed class ContactUsRequest : ConvertableObject
    {
        public string email { get; set; } = "";
        public string msg { get; set; } = "";
    }

    public sealed class ContactUsResponse : ConvertableObject
    {
        public bool isSuccess { get; set; }
    }
}
