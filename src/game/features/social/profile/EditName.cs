using Vexo.App;

namespace Feature.EditProfile;

/// <summary>The field for the player's name. If the player leaves it empty, the present name stays.</summary>
public sealed class EditName : Component
{
    TextField _nameInputField = null!;
    Label _placeHolderText = null!;
    Label _invalidUserNameText = null!;

    /// <summary>Sends the name. The result is true if the server has accepted it or the field is empty.</summary>
    public Task<bool> UpdateUserName()
    {
        _invalidUserNameText.Object.SetActive(false);
        if (_nameInputField.Text.Length == 0)
            return Task.FromResult(true);

        var verdict = new TaskCompletionSource<bool>();
        new EditNameCommand(_nameInputField.Text)
            .WithUpdatedNameSuccessfullyCallback(() => verdict.SetResult(true))
            .WithInvalidNameErrorCallback(reason =>
            {
                _invalidUserNameText.Text = reason;
                _invalidUserNameText.Object.SetActive(true);
                verdict.SetResult(false);
            })
            .WithFailedResponseCallback(() => verdict.SetResult(false))
            .Execute();
        return verdict.Task;
    }

    protected override void OnStart() => _placeHolderText.Text = GameManager.GetPlayerName() ?? "";
}
